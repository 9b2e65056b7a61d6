/*
 * Fixes the three folder paths at compile time, from macros.
 */
#include "app/Folders.h"

const char* const ContentFolder = CONTENT_FOLDER;
const char* const ForgedFolder = FORGED_FOLDER;
const char* const BundleFolder = BUNDLE_FOLDER;

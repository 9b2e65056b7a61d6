#pragma once

extern const char* const ContentFolder;  // what people write
extern const char* const ForgedFolder;   // what is made of it: pictures and sounds
extern const char* const BundleFolder;   // where this build packs the tables, with its own key

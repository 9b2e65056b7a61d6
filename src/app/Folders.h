#pragma once

extern const char* const ContentFolder;  // what people write
extern const char* const ForgedFolder;   // what the build makes of it: pictures, sounds, bundles

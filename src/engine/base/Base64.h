#pragma once
#include <string>
#include <string_view>

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view encoded);  // empty when it is none

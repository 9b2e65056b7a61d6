#pragma once
#include <string>
#include <vector>

// Loads everything in the content and tells each mistake with its file and line. Names that somebody will still author
// stand in content/config/awaited.txt; those that are there by now are a mistake too.
std::vector<std::string> CheckContent(const std::string& sourceFolder = {});

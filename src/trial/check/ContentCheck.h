#pragma once

// Loads everything in the content and tells each mistake with its file and line.
std::vector<std::string> CheckContent(const std::string& sourceFolder = {});

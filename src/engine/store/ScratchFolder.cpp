#include "store/ScratchFolder.h"
#include "store/DataFolder.h"
#include <cstdlib>
#include <filesystem>

ScratchFolder::ScratchFolder() : _path(std::filesystem::temp_directory_path() / "scratch-data-XXXXXX") {
    if (!mkdtemp(_path.data())) throw std::runtime_error(Text("'", _path, "' can't be made"));
}

ScratchFolder::~ScratchFolder() {
    DataFolder::Flush();  // or what is still under way would bring it back
    std::error_code ignored;
    std::filesystem::remove_all(_path, ignored);
}

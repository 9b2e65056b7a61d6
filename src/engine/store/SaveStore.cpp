#include "store/SaveStore.h"

std::string SaveStore::FileOf(std::string_view key) {
    std::string file = "saved/";
    for (const char next : key) {  // blanks and the like don't make good file names
        if (std::isalnum(static_cast<unsigned char>(next)) || next == '_' || next == '-') file += next;
        else {
            file += '%';
            file += "0123456789ABCDEF"[next >> 4 & 15];
            file += "0123456789ABCDEF"[next & 15];
        }
    }
    return file + ".json";
}

// Finds every mistake in the content; see trial/check/ContentCheck.h.
#include "app/Folders.h"
#include "app/Game.h"
#include "trial/check/ContentCheck.h"
#include <cstdio>

int main() {
    RegisterGame();
    OpenContent();
    const std::vector<std::string> mistakes = CheckContent(Text(ContentFolder, "/../src"));
    for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    std::printf("%zu mistakes in the content\n", mistakes.size());
    // One mistake is enough for exit code 1, so a script can stop on it; the mistakes go to
    // stderr, the count to stdout.
    return mistakes.empty() ? 0 : 1;
}

// A game server for developers, on this machine only. It forgets everything when it ends.
//     server FILE [PORT]      writes the settings that `./play --server FILE` needs, with a new key each time
#include "TestServer.h"
#include "store/Journal.h"
#include <csignal>
#include <cstdio>
#include <filesystem>

int main(int count, char** words) try {
    int port = 0;
    if (count < 2 || count > 3 || (count == 3 && !ParseNumber(words[2], port))) {
        std::fputs("server FILE [PORT]\n", stderr);
        return 2;
    }
    sigset_t endings;
    sigemptyset(&endings);
    for (const int ending : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&endings, ending);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    const TestServer server(port, false);
    const std::string trouble = WriteWholeFile(std::filesystem::absolute(words[1]), server.Settings());
    if (!trouble.empty()) throw std::runtime_error(Text(words[1], ": ", trouble));
    std::printf("Serving on port %d. Start the game with: ./play --server %s\n", server.Port(), words[1]);
    std::fflush(stdout);
    int ending = 0;
    sigwait(&endings, &ending);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}

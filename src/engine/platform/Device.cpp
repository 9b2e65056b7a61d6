#include "platform/Device.h"
#include "base/Log.h"
#include <SDL.h>
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <memory>
#include <netinet/in.h>
#include <random>
#include <sys/socket.h>
#include <unistd.h>

int Device::MemoryMegabytes() { return SDL_GetSystemRAM(); }
int Device::ProcessorCount() { return SDL_GetCPUCount(); }
int Device::GraphicsMegabytes() { return MemoryMegabytes() / 4; }  // small devices share their memory with the picture

std::string Device::Language() {
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> wanted(SDL_GetPreferredLocales(), SDL_free);
    if (!wanted || !wanted->language || std::string_view(wanted->language) == "C") return "en";
    return wanted->country ? Text(wanted->language, "-", wanted->country) : wanted->language;
}

int Device::UtcOffsetSeconds(double unixSeconds) {
    const auto moment = static_cast<std::time_t>(unixSeconds);
    std::tm local{};
    return localtime_r(&moment, &local) ? static_cast<int>(local.tm_gmtoff) : 0;
}
int Device::UtcOffsetSeconds() { return UtcOffsetSeconds(Time::Utc()); }

std::string Device::Version() { return GAME_VERSION; }

std::string Device::NewId() {
    std::random_device random;
    char text[37];
    std::snprintf(text, sizeof text, "%08x-%04x-4%03x-%04x-%04x%08x", random(), random() >> 16, random() >> 20,
                  random() >> 18 | 0x8000, random() >> 16, random());
    return text;
}

// A datagram socket sends nothing when it connects: it only learns whether there is a way to that address.
template <class Address>
static bool HasWayTo(const Address& address, int family) {
    const int datagrams = socket(family, SOCK_DGRAM, 0);
    if (datagrams < 0) return false;
    const bool isFound = connect(datagrams, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
    close(datagrams);
    return isFound;
}

void Device::NoticeNetwork() {
    static double nextLook = 0;
    if (Time::Real() < nextLook) return;
    nextLook = Time::Real() + 1;
    // Both are addresses that nobody has.
    const sockaddr_in somewhere{.sin_family = AF_INET, .sin_port = 9, .sin_addr = {htonl(0xC0000201)}};
    const sockaddr_in6 somewhereNew{.sin6_family = AF_INET6, .sin6_port = 9, .sin6_addr = {{{0x20, 0x01, 0x0d, 0xb8}}}};
    const bool isConnected = HasWayTo(somewhere, AF_INET) || HasWayTo(somewhereNew, AF_INET6);
    network = isConnected ? Network::Local : Network::None;
}

bool Device::IsDeveloperBuild() {
#ifdef NDEBUG
    return false;
#else
    return true;
#endif
}

void Device::Tap(bool) { taps += allowsHaptics; }  // nothing that the game runs on today can be felt

static std::string copied;  // serves as the clipboard where there is no display
void Device::Copy(std::string_view text) {
    copied = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(copied.c_str());
}
std::string Device::Pasted() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return copied;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text.get();
}

bool Device::OpenLink(std::string_view address) {
    const bool isSafe = address.starts_with("https://") &&
                        std::ranges::all_of(address, [](char next) { return next > ' ' && next != '"'; });
    if (!isSafe) {
        Log::Error("'", address, "' is no link to open");
        return false;
    }
    return SDL_OpenURL(std::string(address).c_str()) == 0;
}

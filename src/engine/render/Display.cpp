#include "render/Display.h"
#include "input/Pointer.h"
#include "render/Atlas.h"
#include "render/Camera.h"
#include "render/Sight.h"
#include "scene/World.h"
#include "store/DataFolder.h"
#include <SDL.h>
#include <SDL_image.h>
#include <malloc.h>
#include <sys/mman.h>

constexpr int PictureWidth = 1080, PictureHeight = 1920;
constexpr Colour Beside = Colour::Hex(0x120A2A);  // where the window is wider or higher than the picture

namespace {
// Everything that the window needs, in the order in which it is made.
struct Screen {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SDL_Texture* picture = nullptr;  // what Picture reads from
    Painter painter;
    Sight sight;
};
std::unique_ptr<Screen> screen;
}

static SDL_Point WindowSize(Display::Kind kind) {  // a little smaller than what the player has
    SDL_Rect room;
    if (kind == Display::Kind::Hidden || SDL_GetDisplayUsableBounds(0, &room) != 0)
        return {PictureWidth, PictureHeight};
    const int height = std::min({room.h * 9 / 10, room.w * PictureHeight / PictureWidth, PictureHeight});
    return {height * PictureWidth / PictureHeight, height};
}

// Pictures pass through the heap by the megabyte, and a driver without a graphics card keeps its textures there. In
// small pages, given back after each use, getting that memory from the system takes longer than all else in loading.
static void KeepHeapInLargePages() {
    constexpr size_t Bytes = 384 << 20, LargePage = 2 << 20;                       // only what is used takes memory
    if (!mallopt(M_MMAP_MAX, 0) || !mallopt(M_TRIM_THRESHOLD, 2 * Bytes)) return;  // as under a sanitizer
    void* const room = std::aligned_alloc(LargePage, Bytes);
    madvise(room, Bytes, MADV_HUGEPAGE);  // only a wish
    std::free(room);
}

bool Display::Open(Kind kind, std::string_view title) {
    KeepHeapInLargePages();
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");       // a program that reads no events can still be ended
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // the device's own setting decides when the screen sleeps
    // Named one by one, or the hidden one is taken when there is no other; one of them complains in the console when it
    // has no folder.
    if (kind == Kind::Hidden) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    else SDL_SetHint(SDL_HINT_VIDEODRIVER, std::getenv("XDG_RUNTIME_DIR") ? "x11,wayland" : "x11");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    screen = std::make_unique<Screen>();
    const auto [width, height] = WindowSize(kind);
    const Uint32 properties = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    screen->window = SDL_CreateWindow(std::string(title).c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                      height, properties);
    if (screen->window)
        screen->renderer =
            SDL_CreateRenderer(screen->window, -1, SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
    if (!screen->renderer) {
        Close();
        return false;
    }
    if (!Atlas::CanBeDrawnBy(screen->renderer)) {
        Close();
        throw std::runtime_error("This renderer can't blend pictures as the game needs. Leave SDL_RENDER_DRIVER unset, "
                                 "and install OpenGL (libgl1-mesa-dri) if it is missing.");
    }
    SDL_RenderSetLogicalSize(screen->renderer, PictureWidth, PictureHeight);  // places of the pointer follow it, too
    screen->picture = SDL_CreateTexture(screen->renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET,
                                        PictureWidth, PictureHeight);
    Atlas::Open(screen->renderer);
    return true;
}

void Display::SetIcon(const Sprite& icon) {
    if (!screen) return;
    Sprite::Pixels pixels = icon.Read();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.rgba.data(), pixels.width, pixels.height, 32,
                                                              pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(screen->window, surface);
    SDL_FreeSurface(surface);
}

void Display::Close() {
    if (!screen) return;
    if (screen->renderer) {
        Atlas::Close();
        SDL_DestroyRenderer(screen->renderer);
    }
    if (screen->window) SDL_DestroyWindow(screen->window);
    screen.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Display::IsOpen() { return screen != nullptr; }

void Display::DrawWorld() {
    if (!screen) return;
    float sharpness;
    SDL_RenderGetScale(screen->renderer, &sharpness, nullptr);
    screen->painter.Begin(sharpness);
    screen->sight.Collect(World::Current().Root());
    const Camera* const camera = Camera::Main();
    if (!camera) return screen->sight.Draw(screen->painter, nullptr);
    screen->painter.Fill({0, 0, ScreenSize.x, ScreenSize.y}, camera->background);
    const Placement view = camera->View() * Placement{CameraShake::Offset()};
    screen->sight.Draw(screen->painter, &view);
}

static void Send() {
    SDL_SetRenderDrawColor(screen->renderer, static_cast<Uint8>(Beside.r * 255), static_cast<Uint8>(Beside.g * 255),
                           static_cast<Uint8>(Beside.b * 255), 255);
    SDL_RenderClear(screen->renderer);
    screen->painter.Send(screen->renderer);
}

// Into a corner of the hidden picture, and from there over the whole window.
static void SendCoarsely(float scale) {
    SDL_SetRenderTarget(screen->renderer, screen->picture);
    SDL_RenderSetScale(screen->renderer, scale, scale);
    Send();
    SDL_SetRenderTarget(screen->renderer, nullptr);
    const SDL_Rect drawn{0, 0, static_cast<int>(PictureWidth * scale), static_cast<int>(PictureHeight * scale)};
    SDL_SetTextureScaleMode(screen->picture, SDL_ScaleModeLinear);
    SDL_RenderClear(screen->renderer);
    SDL_RenderCopy(screen->renderer, screen->picture, &drawn, nullptr);
}

void Display::Show() {
    if (!screen) return;
    float sharpness;
    SDL_RenderGetScale(screen->renderer, &sharpness, nullptr);
    if (renderScale < 1) SendCoarsely(std::min(sharpness * renderScale, 1.f));
    else Send();
    SDL_RenderPresent(screen->renderer);
}

Sprite::Pixels Display::Picture() {
    Sprite::Pixels pixels{PictureWidth, PictureHeight, std::vector<unsigned char>(PictureWidth * PictureHeight * 4)};
    if (!screen) return pixels;
    SDL_SetRenderTarget(screen->renderer, screen->picture);
    Send();
    SDL_RenderReadPixels(screen->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(), PictureWidth * 4);
    SDL_SetRenderTarget(screen->renderer, nullptr);
    return pixels;
}

bool Display::SavePicture(const std::string& file) {
    Sprite::Pixels pixels = Picture();
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.rgba.data(), pixels.width, pixels.height, 32,
                                                                    pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool isSaved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    return isSaved;
}

static Vector FromTop(int x, int y) { return {static_cast<float>(x), static_cast<float>(PictureHeight - y)}; }

// Control with C or V means what the keys for copying and pasting do.
static int AsCommand(const SDL_Keysym& key) {
    if (!(key.mod & (KMOD_CTRL | KMOD_GUI))) return key.sym;
    return key.sym == SDLK_c ? SDLK_COPY : key.sym == SDLK_v ? SDLK_PASTE : Keyboard::WithControl + key.sym;
}

static void HandleWindowEvent(Uint8 event) {
    switch (event) {
    case SDL_WINDOWEVENT_FOCUS_LOST:
        Pointer::Release();
        Display::OnAwayEvent.Raise(true);
        DataFolder::CommitSoon();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: Display::OnAwayEvent.Raise(false);
    }
}

bool Display::HandleEvents() {
    SDL_Event event;
    while (screen && SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) {
            SDL_HideWindow(screen->window);  // the last progress may still be on its way to the server
            return false;
        }
        if (event.type == SDL_MOUSEMOTION) Pointer::MoveTo(FromTop(event.motion.x, event.motion.y));
        if (event.type == SDL_MOUSEBUTTONDOWN && event.button.button == SDL_BUTTON_LEFT)
            Pointer::Press(FromTop(event.button.x, event.button.y), event.button.which == SDL_TOUCH_MOUSEID);
        if (event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_LEFT) Pointer::Release();
        if (event.type == SDL_WINDOWEVENT) HandleWindowEvent(event.window.event);
        if (event.type == SDL_MOUSEWHEEL) Pointer::TurnWheel(event.wheel.preciseY);
        if (event.type == SDL_APP_WILLENTERBACKGROUND) {
            OnAwayEvent.Raise(true);
            DataFolder::Flush();  // there may be no further frame
        }
        if (event.type == SDL_APP_DIDENTERFOREGROUND) OnAwayEvent.Raise(false);
        if (event.type == SDL_KEYDOWN) Keyboard::Press(AsCommand(event.key.keysym));
        if (event.type == SDL_TEXTINPUT) Keyboard::Type(event.text.text);
    }
    return true;
}

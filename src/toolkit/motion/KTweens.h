#pragma once
#include "toolkit/Singletons.h"

// Tweens for what comes in thousands: all of them are moved on in one pass over flat arrays. They run on game time,
// ease in and out, and have no callbacks. A new one is ignored while the same channel of its object is busy, its delay
// included; one of no length doesn't move its object at all. They end where they are when the object is switched off.

enum class KTweenLoopMode { None, Loop, PingPong };  // Loop plays once, like None

struct KTweenCourse {
    float duration, delay = 0;  // seconds
    KTweenLoopMode loopMode = KTweenLoopMode::None;
    // How often a ping-pong turns round after it came back the first time; below 0 it doesn't turn.
    int repeatCount = 0;
};

// KTweenScale(log, 2, {.duration = 0.5f, .loopMode = KTweenLoopMode::PingPong})
void KTweenMove(SceneObject& object, Vector position, const KTweenCourse& course);
void KTweenLocalMove(SceneObject& object, Vector position, const KTweenCourse& course);
void KTweenScale(SceneObject& object, Vector scale, const KTweenCourse& course);
inline void KTweenScale(SceneObject& object, float scale, const KTweenCourse& course) {
    KTweenScale(object, {scale, scale, scale}, course);
}
void KTweenRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course);  // never turns round
void KTweenLocalRotate(SceneObject& object, Rotation rotation, const KTweenCourse& course);
void KTweenColor(class Image& image, struct Colour colour, const KTweenCourse& course);
void KTweenColor(class SpriteRenderer& renderer, Colour colour, const KTweenCourse& course);
void KTweenFillAmount(Image& image, float fillAmount, const KTweenCourse& course);
void KTweenKill(SceneObject& object);  // all of them; it stays where it is

// What of an object is under way. It comes with the first tween and stays for later ones.
class KTweens : public Component {
public:
    ~KTweens() override { Kill(); }
    enum Channel { Position, Turn, Size, Tint, Fill, ChannelCount };
    bool IsPlaying(Channel channel) const { return places[channel] >= 0; }
    void Kill();

    int places[ChannelCount] = {-1, -1, -1, -1, -1};  // in the lists of the handler

private:
    void OnDisable() override { Kill(); }
};

class KTweenJobHandler : public SingletonPersistent<KTweenJobHandler> {
private:
    void OnFrame() override;
};

#pragma once

// Changes that share an object without knowing of each other: it has one for each channel, and a new one is ignored
// while its channel is busy, its delay included. They ease in and out on game time, and end where they are when the
// object is switched off. One of no length doesn't begin at all.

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
void KTweenColor(class Image& image, Colour colour, const KTweenCourse& course);
void KTweenColor(class SpriteRenderer& renderer, Colour colour, const KTweenCourse& course);
void KTweenFillAmount(Image& image, float fillAmount, const KTweenCourse& course);
void KTweenKill(SceneObject& object);  // its moves, turns and sizes; it stays where it is

// What of an object is under way. It comes with the first tween and stays for later ones.
class KTweens : public Component {
public:
    enum Channel { Position, Turn, Size, Tint, Fill, ChannelCount };
    bool IsPlaying(Channel channel) const { return tweens[channel].IsRunning(); }
    void Kill();

    Tween tweens[ChannelCount];

private:
    void OnDisable() override { Kill(); }
};

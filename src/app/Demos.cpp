/*
 * Small components that each show one toolkit helper at work: a timer, tweens, an XP curve, the
 * focus spotlight and the card choice. Describe names their fields and the operations that set
 * them going, but for UIFocusDemo, which listens to the space key. XYCurveDemo and UIFocusDemo
 * carry a count from one use to the next.
 */
#include "app/Demos.h"
#include "base/Numbers.h"
#include "core/SceneLoader.h"
#include "input/Pointer.h"
#include "skills/SkillChoiceManager.h"
#include "skills/views/SkillChoseBox.h"
#include "toolkit/motion/KTweens.h"
#include "toolkit/screen/UIFocus.h"

void DemoKTimer::Describe(Description& demo) {
    demo.Fields<&DemoKTimer::WaitTime>();
    demo.Operations<&DemoKTimer::StartTimer, &DemoKTimer::Test, &DemoKTimer::LoadAnotherScene>();
}

void DemoKTimer::StartTimer() {
    Log::Error("Started! Wait Time: ", WaitTime);
    _timer.Start(WaitTime);
}

void DemoKTimer::LoadAnotherScene() {
    if (SceneLoader* loader = SceneLoader::Instance()) return loader->Initialize();  // the first scene is open already
    for (const Ref<Scene>& scene : Scenes::All()) Scenes::Unload(scene);
    Scenes::Load("First");
}

void DemoKTimer::OnFinished() { Log::Error("Finished! ", Object().name); }

void Demo_KTransformTween::Describe(Description& demo) {
    demo.Required<&Demo_KTransformTween::_tweenedObject, &Demo_KTransformTween::_target>();
    demo.Operations<&Demo_KTransformTween::Play>();
}

void Demo_KTransformTween::Play() {
    // One course for all three, so place, turn and size arrive together after 5 seconds.
    const KTweenCourse course{.duration = 5};
    KTweenMove(*_tweenedObject, _target->WorldPosition(), course);
    KTweenRotate(*_tweenedObject, _target->WorldRotation(), course);
    KTweenScale(*_tweenedObject, _target->scale, course);
}

void Demo_KSpriteRendererTween::Describe(Description& demo) {
    demo.Required<&Demo_KSpriteRendererTween::_spriteRenderer>();
    demo.Fields<&Demo_KSpriteRendererTween::_targetColor, &Demo_KSpriteRendererTween::_duration>();
    demo.Operations<&Demo_KSpriteRendererTween::Play>();
}

void Demo_KSpriteRendererTween::Play() { KTweenColor(*_spriteRenderer, _targetColor, {.duration = _duration}); }

void XYCurveDemo::Describe(Description& demo) {
    demo.Required<&XYCurveDemo::_curve, &XYCurveDemo::_text>();
    demo.Fields<&XYCurveDemo::_xp, &XYCurveDemo::_step>();
    demo.Operations<&XYCurveDemo::AddStep>();
}

void XYCurveDemo::AddXp(int value) {
    // Stops at the curve's top: with a top of 100, 95 and a step of 10 make 100, not 105.
    _xp = std::min(_xp + value, ToInt(_curve->GetYMax()));
    XpVisualizer levels(*_curve);
    const auto xp = static_cast<float>(_xp);
    // The bounds of the level that xp lies in. With from 100, to 250 and 160 XP the text reads
    // 160/250 in all and 60/150 in this one.
    const float from = levels.GetCurrentLevelXp(xp), to = levels.GetNextLevelXp(xp);
    _text->text = Formatted("Levels {0}, {1}, {2}\n{3}/{4:F0} in all, {5:F0}/{6:F0} in this one: {7:F2}",
                            {levels.GetPreviousLevel(xp), levels.GetCurrentLevel(xp), levels.GetNextLevel(xp), _xp, to,
                             xp - from, to - from, levels.GetProgress(xp)});
}

void UIFocusDemo::Describe(Description& demo) { demo.Required<&UIFocusDemo::_rects, &UIFocusDemo::_focus>(); }

void UIFocusDemo::OnFrame() {
    if (!Keyboard::WentDown(' ')) return;
    // Starts at 0, so of three elements the first press shows the second, then comes the third,
    // which is round, then the first.
    _currentIndex = (_currentIndex + 1) % _rects.size();
    const bool isLast = _currentIndex + 1 == _rects.size();
    _focus->ShowUIFocus(*_rects[_currentIndex], {.type = isLast ? UIFocusType::Radial : UIFocusType::Rectangular});
}

void DemoCardChoiceSystem::Describe(Description& demo) { demo.Operations<&DemoCardChoiceSystem::StartChoosing>(); }

void DemoCardChoiceSystem::StartChoosing() {
    SkillChoseBox* box = SkillChoseBox::Instance();
    // A box that is already open is left alone, so a second call doesn't lay the cards out anew.
    if (box && !box->IsOpen()) box->StartChoosing(SkillChoiceManager::Instance()->SkillConfig->SkillDataList);
}

#pragma once

// The banner that slides across the screen for each task that has just been completed, one after another. Real time.
class TaskCompleteRoot : public Component {
public:
    static void Describe(Description& banner);

private:
    void OnWake() override;
    void OnTaskComplete(const struct OnTaskCompleteEvent& task);
    Routine PlayAll();
    void Slide(float toX, float toAlpha, float seconds, struct Curve curve);

    Ref<class Rectangle> taskCompleteRoot;
    Ref<class CanvasGroup> canvasGroup;
    Ref<class Label> taskDescText, taskProgressText;
    Ref<class Signal> _sound;
    float slideInDuration = 0.25f, stayDuration = 1, slideOutDuration = 0.25f;
    float slideOffsetX = 600;

    std::vector<int> _completeTaskList;  // pool ids that wait for their turn
    Vector _originPos;
    Routine _playing;
};

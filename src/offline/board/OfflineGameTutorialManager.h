#pragma once

// Shows the first drags on the idle board, and then the button that starts it. The first visit may fall on any day, so
// it looks for a good cell itself.
class OfflineGameTutorialManager : public Component {
public:
    static void Describe(Description& tutorial);
    void DelayedTutStart();
    void End();

private:
    Routine StartTutorialSeq();

    Ref<class OfflineUIOptionPanel> _offers;
    Ref<SceneObject> _saveBtn;
    int _stepMaxCount = 3;

    Routine _lesson;
};

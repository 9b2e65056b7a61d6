#pragma once

// Shows a commander's figure, 500 pixels high at its own scale, in one of his poses.
class CommanderFigure : public Component {
public:
    enum class Pose { Idle, Ready, Releasing };
    void Show(const class CommanderData& commander);
    void Strike(Pose pose);  // while it is switched on
    void SetGrey(bool isGrey);

private:
    Ref<class Animator> _animator;
};

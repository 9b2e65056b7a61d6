#pragma once
#include "roster/RosterEvents.h"

class Label;
class Popup;
class Signal;

// What a research has raised, with its effect before and after. A tap closes it, once all is to be seen.
class ArtifactLevelUpDialog : public Component {
public:
    static void Describe(Description& dialog);
    void Show(int id);
    void Hide();

private:
    void ShowEffect(int id);

    Ref<Popup> _popup;
    Ref<class ArtifactItemBase> _item;
    Ref<Label> _description, _value;
    Ref<SceneObject> _newRoot, _details;  // they, name and level come a moment later, with the way out
    Ref<Signal> _showSFX;
    std::string _greenColor = "#1DD833";
    float _detailsDelay = 1.75f;  // real seconds
};

// The suspense after a research: the lamp is rubbed until the artifact bursts out of it. The player has it already.
class ArtifactRevealDialog : public Component {
public:
    static void Describe(Description& dialog);
    void Show(int id);

private:
    void OnStart() override;
    void OnResearch(const OnArtifactLevelUpEvent& research) { Show(research.ArtifactId); }
    Routine Reveal(int id);

    Ref<Popup> _popup;
    Ref<SceneObject> _lamp, _glow, _burst;
    Ref<class Image> _icon;
    Ref<ArtifactLevelUpDialog> _result;
    Ref<Signal> _showSFX, _rubSFX, _burstSFX;
    float _rubSeconds = 3, _lookSeconds = 1.5f;
    int _rubs = 6;
    Routine _revealing;
};

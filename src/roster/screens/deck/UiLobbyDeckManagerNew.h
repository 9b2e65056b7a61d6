#pragma once
#include "scene/SceneObject.h"

class Label;

// The deck on the battle tab, with its power.
class UiLobbyDeckManagerNew : public Component {
public:
    static void Describe(Description& row);

private:
    void OnStart() override;
    void RefreshAll();

    Ref<class Rows> _deckCards;
    Ref<class DeckPowerText> _powerText;
};

// The commander who goes with the deck; a tap opens his panel. Before there is one it says when the first will come.
class UiLobbyDeckCommonderTip : public Component {
public:
    static void Describe(Description& tip);

private:
    void OnStart() override;
    void UpdateCommanderInfo();
    void OnClickInfo();

    Ref<SceneObject> _unlockIcon, _info;
    Ref<class CommanderFigure> _figure;
    Ref<Label> _nameText, _levelText, _unlockText;
    Ref<class CommanderData> _selectedCommanderData;
};

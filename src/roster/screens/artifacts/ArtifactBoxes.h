#pragma once
#include "toolkit/Singletons.h"

class Button;
class Label;
class Popup;

// One artifact: what it does, and the button that equips it or says why not.
class ArtifactItemBox : public SingletonNonpersistent<ArtifactItemBox> {
public:
    static void Describe(Description& box);
    void OpenBox(int id);  // nothing for an id that no artifact has
    void Close();
    bool IsOpen() const;
    bool IsPanelInteractable() const;  // open, and not on its way out
    bool CanEquipCurrentArtifact() const;

    Ref<Button> equipButton;

private:
    void ShowInfo();
    void OnClickEquip();

    Ref<Popup> _popup;
    Ref<class ArtifactItemBase> _item;
    Ref<Label> _description, _hint;
    Ref<class Countdown> _cooldown;  // on the button's label
    Ref<class Shine> _shine;
    Ref<class Signal> _equipSFX;
    int _id = 0;
};

// Explains artifacts.
class ArtifactDescriptionBox : public SingletonNonpersistent<ArtifactDescriptionBox> {
public:
    static void Describe(Description& box);
    void ShowPanel();
    void HidePanel();
    bool IsOpen() const;

private:
    Ref<Popup> _popup;
};

// Lets the player leaf through the levels of the two artifacts that improve the shop's chests.
class ArtifactChestBox : public SingletonNonpersistent<ArtifactChestBox> {
public:
    static void Describe(Description& box);
    void OpenBox();

private:
    bool IsCountShown() const;  // otherwise the rates are
    int MaxLevel() const;       // of the one that is shown
    void OnPlus() { Step(1); }
    void OnMinus() { Step(-1); }
    void Step(int by);
    void OnTab(int) { ShowValues(); }
    void ShowValues();
    void ShowRates();

    Ref<Popup> _popup;
    Ref<class Tabs> _tabs;
    Ref<Label> _levelText, _ownText;
    Ref<SceneObject> _plus, _minus;
    std::vector<Ref<Label>> _chestAddList;  // for the normal chest, and for the others
    Ref<class Rows> _rateAddList;           // cards, each with its "Label" and the "Rate" of its rarity
    int _chestCount = 1, _chestRate = 1;    // the levels that are shown
};

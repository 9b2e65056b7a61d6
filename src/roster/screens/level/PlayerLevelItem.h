#pragma once
#include "base/Dictionary.h"
#include "scene/SceneObject.h"

class Image;
class Label;
class Rows;
enum class PlayerLevelAttributeType;

// A bonus on the stretch between two levels; it fills with that stretch, and counts once it is full.
class PlayerAttributeItem : public Component {
public:
    static void Describe(Description& item);
    void SetBaseInfo(PlayerLevelAttributeType attributeType, float value);
    void UpdateProgress(float ratio);

private:
    Dictionary<PlayerLevelAttributeType, Ref<class Sprite>> _icons;
    Ref<Image> attributeIcon;
    Ref<Label> attributeValue;
    Ref<class Bar> progressImage;
};

// The cards of the features and commanders that levels open.
class LevelUnlockCards : public Component {
public:
    static void Describe(Description& cards);
    void Show(const std::vector<int>& features, const std::vector<int>& commanders);  // without any it is hidden
    void SetReached(bool isReached);  // before that, commanders are only shadows

private:
    Ref<TemplateFile> _commanderCard;  // it has an "Icon" and a "Label"
    Colour _shadowColour;
    std::vector<Ref<Image>> _commanderIcons;
};

// One level on the player's road, with what reaching it brings, and above it the stretch to the next one.
class PlayerLevelItem : public Component {
public:
    static void Describe(Description& row);
    void SetInfo(int levelId);
    void SetProgress(int level, float ratio);  // where the player stands on the whole road

private:
    void OnClickBox();

    Ref<class Bar> progressObject;
    Ref<Image> bg1, iconBg, rewardBoxImage;
    Ref<Label> levelText, maxLevelText;
    Ref<Rows> attributes;
    Ref<LevelUnlockCards> functionUnlockRoot;
    Colour _aheadColour;  // dims a level that is still to be reached

    int _level = 0, _boxId = -1;
    Ref<Sprite> _closedBox, _openBox;
};

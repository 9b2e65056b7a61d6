#pragma once
#include "scene/SceneObject.h"

class Button;
class Image;
class Label;
class Rows;
struct PackageRuntimeData;
struct RewardItemBase;

// What all that show a package have in common: its countdown, at whose end the package is over.
class PackageView : public Component {
public:
    static void Describe(Description& view);
    virtual void SetInfo(const PackageRuntimeData& package);
    int PackageId() const { return _packageId; }

protected:
    void OnWake() override;
    const PackageRuntimeData& Package() const;
    static void ShowPicture(Image* image, const std::string& path);  // without a path it keeps that of its template

private:
    void HandleExpired();

    Ref<class Countdown> _timeLeftText;
    Ref<SceneObject> _timeLeftObject;
    int _packageId = 0;
};

// A package with all that there is to say about it, as its box and its entry in the shop show it.
class PackageOffer : public PackageView {
public:
    static void Describe(Description& offer);
    void SetInfo(const PackageRuntimeData& package) override;

protected:
    void OnWake() override;
    virtual void OnBuyClick() = 0;
    void SetRewardInfo(std::vector<RewardItemBase> rewards);

    Ref<Rows> _rewardItemBases;

private:
    Ref<Label> _nameText, _descText;
    Ref<Image> _banner;
    Ref<class DiscountUI> _discountUI;
    Ref<Button> _buyButton;
};

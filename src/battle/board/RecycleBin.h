#pragma once
#include "toolkit/Singletons.h"

// Buys back what is dropped on it, for a part of the price. From the first shop on it stands on the wall.
class RecycleBin : public SingletonNonpersistent<RecycleBin> {
public:
    static void Describe(Description& bin);

    void OnPointerEnter();  // with the dragged piece
    void OnPointerExit();
    // A share of 1, despite the name.
    void SetRecycleReturnValuePercent(float percent) { _returnValuePercentage = percent; }
    bool IsHighlighted() const { return _isHighlighted; }

private:
    void OnStart() override;
    void OnIngameShow();
    void OnSelectPlacableItem(class PlacableItem& item);
    void OnUnselectPlacableItem(class PlacableItem& item);
    void SetPricePanelVisibility(bool state);
    void SetHighlight(bool state);
    void Sell(class PlacableItem& item);

    Vector _size;    // its scale once it is to be seen
    Vector _offset;  // from the board's upper right cell
    float _returnValuePercentage = 0.5f;
    int _currentValue = 0;
    Ref<class PlacableItem> _currentItem;
    bool _isHighlighted = false;

    Ref<class Image> _trashImage;
    Ref<class CanvasGroup> _pricePanelCanvasGroup;
    Ref<class Label> _priceText;
    Ref<class Signal> _sellSFX;
};

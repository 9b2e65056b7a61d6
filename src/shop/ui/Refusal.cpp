#include "shop/ui/Refusal.h"
#include "config/RewardCells.h"
#include "lobby/ui/ToastNotification.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"

constexpr float RefusalSeconds = 1.2f;

void Refuse(const std::string& why) {
    Emit(Content::Get<Signal>("toolkit/signals/error"));
    if (ToastNotificationManager* toasts = ToastNotificationManager::Instance()) toasts->ShowToast(why, RefusalSeconds);
}

void RefuseForShortage(ResourceType currency) {
    switch (currency) {
    case ResourceType::Coin_Gold: return Refuse(Translated("Shop.Short.Gold"));
    case ResourceType::InGameCurrency: return Refuse(Translated("Shop.Short.Coins"));
    case ResourceType::Gem_Purple: return Refuse(Translated("Shop.Short.Gems"));
    default: return Refuse(Translated("Shop.Short.Keys"));
    }
}

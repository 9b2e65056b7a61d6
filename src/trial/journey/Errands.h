#pragma once
#include "trial/journey/Hand.h"

struct Diary;

// What the traveller does in the lobby between two battles. Unless he takes all, he watches no ads, and leaves alone
// what stands for real money: packs, packages, VIP, and the upper tracks of pass and fund.
class Errands {
public:
    Errands(Hand& hand, Diary& diary, bool takesAll) : _hand(hand), _diary(diary), _takesAll(takesAll) {}

    void Collect();       // all that has a red dot, but for the idle board
    void GoShopping();    // what is free, what he has keys for, and cards for his gems
    void GrowStronger();  // towers, deck, commander, artifacts
    void SignIn();
    bool GoHome();  // false when he isn't in the lobby any more

private:
    bool Use(std::string_view feature, SceneObject* button);
    void TakeAll(std::string_view feature, std::string_view path);
    void CollectTasks(std::string_view door, std::string_view panel, std::string_view feature);
    void CollectTrack(std::string_view door, std::string_view panel, std::string_view feature);
    void TakePresents();
    void WatchAds();
    SceneObject* FindInShop(std::string_view path) const;
    bool Buy(std::string_view feature, std::string_view path);
    void BuyDailyOffers();
    void SpendGems();

    void RaiseDeck();
    void RaiseOthers();
    void BuildDeck();
    void TryNewCommander();
    void RaiseCommanders();
    void Research();
    void ChangeArtifact();
    bool CanSpare(int gold) const;

    Hand& _hand;
    Diary& _diary;
    const bool _takesAll;
    int _savingFor = 0;  // gold, which a tower of the deck lacks for its next level
    int _playerLevel = 1;
    size_t _nextWish = 0, _commandersMet = 1;
};

/*
 * Turns the ad events of OstrelAnalytics into records, counters and sums, and writes them out as
 * signals. An event's ad picks one of two placements, _fs or _rv, and facts that come between
 * loading and closing, such as a click, the revenue or a promoted app, wait there. OnLoaded and
 * OnClosed build a record and give it to Remember, which merges it by Id into the lists of the
 * session and of the install and stores both. The constructor must read the stored values before
 * the first event, because Remember writes over them. AddTo reads this state and changes nothing.
 */
#include "services/sdk/adnetwork/ZelmAdsSignalsCollector.h"
#include "services/sdk/adnetwork/Signals.h"
#include "services/sdk/adnetwork/ZelmLogger.h"

namespace Ostrel::Zelm {

constexpr size_t MostAds = 20;  // in each list
// Names in the preferences. What this session writes under SessionAdsKey is what the next one
// reads as its previous session. Under another name the values already stored would no longer be
// found.
constexpr const char *FirstAdsKey = "first_ad_sessions_key", *SessionAdsKey = "prev_ad_session_key",
                     *RevenueKey = "total_ads_revenue_key";

void ZelmAdData::Describe(Description& ad) {
    using Ad = ZelmAdData;
    ad.Fields<&Ad::Id, &Ad::Placement, &Ad::AdNetwork, &Ad::Cpm, &Ad::CreativeId, &Ad::ReviewCreativeId, &Ad::IsShown,
              &Ad::IsClicked, &Ad::Duration, &Ad::IsSkipped, &Ad::Date, &Ad::PromotedAppId>();
}

// Fills the gaps of an earlier record of the same ad. Id and Placement are left alone, since
// Remember has already matched the Id.
void ZelmAdData::Merge(const ZelmAdData& later) {
    const auto fill = [&](auto member) {
        // This tests whether the optional holds something, not what it holds: a stored false or
        // 0.0 counts as known. If loading gave a Cpm of 0.5 and closing gives 0.7, 0.5 stays.
        if (!(this->*member)) this->*member = later.*member;
    };
    for (const auto text :
         {&ZelmAdData::AdNetwork, &ZelmAdData::CreativeId, &ZelmAdData::ReviewCreativeId, &ZelmAdData::PromotedAppId})
        fill(text);
    for (const auto answer : {&ZelmAdData::IsClicked, &ZelmAdData::IsSkipped}) fill(answer);
    fill(&ZelmAdData::Cpm);
    fill(&ZelmAdData::Duration);
    // These two describe the newest event, so they are replaced: a record made at loading with
    // IsShown false becomes true when the ad closes.
    Date = later.Date;
    IsShown = later.IsShown;
}

// The Id serves for matching and is not written. Optional fields without a value are left out,
// while is_shown is a plain bool and so is there as 0 or 1.
Node ZelmAdData::ToDictionary() const {
    Node ad;
    SetProperty(ad, "placement", Placement);
    AddSignal(ad, "crea_id", CreativeId);
    AddSignal(ad, "review_crea_id", ReviewCreativeId);
    AddSignal(ad, "ad_network", AdNetwork);
    AddSignal(ad, "cpm", Cpm);
    AddSignal(ad, "date", Date);
    AddSignal(ad, "duration", Duration);
    AddSignal(ad, "is_shown", IsShown);
    AddSignal(ad, "is_clicked", IsClicked);
    AddSignal(ad, "is_skipped", IsSkipped);
    AddSignal(ad, "promoted_app_id", PromotedAppId);
    return ad;
}

void ZelmAdsSignalsCollector::ZelmAdsAmount::Describe(Description& amount) {
    amount.Fields<&ZelmAdsAmount::FsAmount, &ZelmAdsAmount::RvAmount>();
}

// _prevSessionAdsList takes its copy here, while SessionAdsKey still holds the ads of the session
// before. _activeSessionAdsQueue starts empty and takes over that key with the first ad
// remembered.
ZelmAdsSignalsCollector::ZelmAdsSignalsCollector()
    : _totalRevenue(ReadStored<ZelmAdsAmount>(RevenueKey)),
      _firstSessionAdsList(ReadStored<std::vector<ZelmAdData>>(FirstAdsKey)),
      _prevSessionAdsList(ReadStored<std::vector<ZelmAdData>>(SessionAdsKey)) {
    // Clicks are counted since the install, so they go on from the stored number, unlike
    // loadIndex, which starts anew with the session.
    for (Placement* placement : {&_fs, &_rv}) placement->clickCount = Preferences::GetInt(placement->clickCountKey);
    OstrelAnalytics& analytics = OstrelAnalytics::Instance();
    analytics.OnLoadRequest.Add<&ZelmAdsSignalsCollector::OnLoadRequest>(this);
    analytics.OnLoaded.Add<&ZelmAdsSignalsCollector::OnLoaded>(this);
    analytics.OnShown.Add<&ZelmAdsSignalsCollector::OnShown>(this);
    analytics.OnImpression.Add<&ZelmAdsSignalsCollector::OnImpression>(this);
    analytics.OnClicked.Add<&ZelmAdsSignalsCollector::OnClicked>(this);
    analytics.OnClosed.Add<&ZelmAdsSignalsCollector::OnClosed>(this);
    analytics.OnAdReview.Add<&ZelmAdsSignalsCollector::OnAdReview>(this);
    analytics.OnAdIncident.Add<&ZelmAdsSignalsCollector::OnAdIncident>(this);
}

// The part that loading and closing have in common. The date is the time of this call, and IsShown
// stays false until OnClosed sets it.
ZelmAdData ZelmAdsSignalsCollector::RecordOf(const Ad& ad) {
    return {.Id = ad.impressionId,
            .Placement = PlacementOf(ad).name,
            .AdNetwork = ad.network,
            .CreativeId = ad.creative,
            .Date = DateText(Date::FromUnix(Time::Utc()))};
}

void ZelmAdsSignalsCollector::OnLoadRequest(const Ad& ad) {
    ++_loadRequestCount;
    // The placement keeps the id of its own last request, _currentAdId that of the last request of
    // either kind.
    _currentAdId = PlacementOf(ad).impressionId = ad.impressionId;
}

void ZelmAdsSignalsCollector::OnLoaded(const Ad& ad) {
    ZelmAdData record = RecordOf(ad);
    // Revenue that is absent stays absent here, which lets Merge take the Cpm from the record made
    // at closing.
    record.Cpm = ad.revenue;
    // The index starts at 1, so it is 2 after the first load of this placement.
    ++PlacementOf(ad).loadIndex;
    Remember(record);
}

void ZelmAdsSignalsCollector::OnShown(const Ad& ad) {
    // A click and a reviewed creative belong to one showing. Without this reset OnClosed would
    // write those of the ad before into the new record.
    PlacementOf(ad).isClicked = false;
    PlacementOf(ad).reviewCreativeId.reset();
    if (ad.isRewarded) _isRvSkipped = false;
}

void ZelmAdsSignalsCollector::OnImpression(const Ad& ad) {
    // The amount waits in the placement until OnClosed adds it to the sums.
    if (ad.revenue) PlacementOf(ad).cpm = *ad.revenue;
}

void ZelmAdsSignalsCollector::OnClicked(const Ad& ad) {
    PlacementOf(ad).isClicked = true;
    ++PlacementOf(ad).clickCount;
}

// Gathers what the placement has collected since the ad was shown, adds the revenue to both sums,
// and stores the record, the total and the clicks.
void ZelmAdsSignalsCollector::OnClosed(const Ad& ad) {
    Placement& placement = PlacementOf(ad);
    _isRvSkipped = !ad.hasRewarded.value_or(false);
    ZelmAdData record = RecordOf(ad);
    record.IsShown = true;
    // Whole seconds, cut and not rounded: 1999 ms becomes 1.
    record.Duration = ad.milliseconds / 1000;
    // The test for isRewarded keeps an interstitial, which has no reward to miss, from being
    // recorded as skipped.
    record.IsSkipped = ad.isRewarded && _isRvSkipped;
    record.IsClicked = placement.isClicked;
    record.Cpm = placement.cpm;
    record.ReviewCreativeId = placement.reviewCreativeId;
    // Taken out as it is read, so that one incident marks one record and not the next ad as well.
    record.PromotedAppId = std::exchange(placement.promotedAppId, {});
    // The member pointer picks FsAmount or RvAmount, so one line serves both placements. The
    // session's sum lives in memory, the total is stored below.
    _sessionRevenue.*placement.amount += placement.cpm;
    _totalRevenue.*placement.amount += placement.cpm;
    Remember(record);
    Preferences::SetText(RevenueKey, WriteJson(_totalRevenue));
    // OnClicked counts in memory; the number reaches the preferences here.
    Preferences::SetInt(placement.clickCountKey, placement.clickCount);
}

// Keeps the promoted app that a report names until OnClosed takes it. The reasons are one text
// that may hold several, hence the search within it.
void ZelmAdsSignalsCollector::OnAdIncident(const OstrelAnalytics::Incident& incident) {
    const std::string& application = incident.userDefinedApplication;
    ZelmLogger::LogDebug(Text("AdIncident Info: reason='", incident.reportReasons, "', promotedApp='", application,
                              "', creativeId='", incident.creativeId, "'"));
    if (incident.reportReasons.find("USER_DEFINED_APP") == std::string::npos) return;
    // An empty name or "unknown", in capitals or not, tells nothing and must not replace a name
    // that is already waiting.
    if (application.empty() || LowerCase(application) == "unknown") return;
    if (incident.adFormat == "Interstitial") _fs.promotedAppId = application;
    if (incident.adFormat == "Rewarded") _rv.promotedAppId = application;
}

// The session keeps its last ads, the install its first ones.
void ZelmAdsSignalsCollector::Remember(const ZelmAdData& ad) {
    // Merges in place if the Id is known, and tells whether it was. Loading and closing the same
    // ad thus give one entry, not two.
    const auto isMergedInto = [&ad](std::vector<ZelmAdData>& ads) {
        const auto known = std::ranges::find(ads, ad.Id, &ZelmAdData::Id);
        if (known != ads.end()) known->Merge(ad);
        return known != ads.end();
    };
    if (!isMergedInto(_activeSessionAdsQueue)) {
        // The oldest goes first: the 21st ad of a session pushes out the 1st. The list starts
        // empty and grows by one, so it can't pass the limit between two tests.
        if (_activeSessionAdsQueue.size() == MostAds) _activeSessionAdsQueue.erase(_activeSessionAdsQueue.begin());
        _activeSessionAdsQueue.push_back(ad);
    }
    Preferences::SetText(SessionAdsKey, WriteJson(_activeSessionAdsQueue));
    if (!isMergedInto(_firstSessionAdsList)) {
        // A full list takes no new ad, and as nothing has changed there is nothing to store. An ad
        // already in it was merged above and is still written. The list comes from the
        // preferences, so its length is tested with >=.
        if (_firstSessionAdsList.size() >= MostAds) return;
        _firstSessionAdsList.push_back(ad);
    }
    Preferences::SetText(FirstAdsKey, WriteJson(_firstSessionAdsList));
}

void ZelmAdsSignalsCollector::AddTo(Node& signals) const {
    const auto both = [](auto fs, auto rv) {
        Node pair;
        AddSignal(pair, "fs", fs);
        AddSignal(pair, "rv", rv);
        return pair;
    };
    const auto listed = [](const std::vector<ZelmAdData>& ads) {
        // The kind is set at once, so that a list without ads is still a list.
        Node list{.kind = Node::Kind::List};
        for (const ZelmAdData& ad : ads) list.items.push_back(ad.ToDictionary());
        return list;
    };
    const OstrelAnalytics::Storage& storage = OstrelAnalytics::Instance().storage;
    AddSignal(signals, "fs_load_index", _fs.loadIndex);
    AddSignal(signals, "rv_load_index", _rv.loadIndex);
    // The two counts of ads since the install come from the storage of OstrelAnalytics; the clicks
    // are this class's own.
    AddSignal(signals, "fs_count_since_install", storage.interstitialCount);
    AddSignal(signals, "rv_count_since_install", storage.rewardedCount);
    AddSignal(signals, "fs_click_count_since_install", _fs.clickCount);
    AddSignal(signals, "rv_click_count_since_install", _rv.clickCount);
    AddSignal(signals, "rev_gen", both(_sessionRevenue.FsAmount, _sessionRevenue.RvAmount));
    AddSignal(signals, "rev_gen_since_install", both(_totalRevenue.FsAmount, _totalRevenue.RvAmount));
    AddSignal(signals, "quib_impression_id", _currentAdId);
    AddSignal(signals, "quib_fs_impression_id", _fs.impressionId);
    AddSignal(signals, "quib_rv_impression_id", _rv.impressionId);
    AddSignal(signals, "count_req", _loadRequestCount);
    AddSignal(signals, "has_last_click", both(_fs.isClicked, _rv.isClicked));
    // The last ads of the running session; those of the session before follow under
    // prev_x_session_desc.
    AddSignal(signals, "last_x_session_desc", listed(_activeSessionAdsQueue));
    AddSignal(signals, "prev_x_session_desc", listed(_prevSessionAdsList));
    AddSignal(signals, "first_x_session_desc", listed(_firstSessionAdsList));
    AddSignal(signals, "has_skip_prior_rv", _isRvSkipped);
}

}

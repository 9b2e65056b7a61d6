#include "services/debug/TimeTracker.h"
#include "base/Numbers.h"
#include "battle/GameManager.h"
#include "ui/Graphic.h"

static std::string TimeLine(std::string_view colour, const std::string& what, float seconds) {
    return Formatted("<color={0}>{1} -> {2:D2}:{3:D2}</color>\n",
                     {colour, what, ToInt(seconds) / 60, ToInt(seconds) % 60});
}

void TimeTracker::Describe(Description& tracker) {
    tracker.Fields<&TimeTracker::TrackTime, &TimeTracker::ShowText>();
    tracker.Required<&TimeTracker::_text>();
}

void TimeTracker::OnStart() {
    _text->Object().SetActive(TrackTime && ShowText);
    if (!TrackTime) return;
    GameManager::OnWaveStartEvent.Add<&TimeTracker::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&TimeTracker::OnWaveEnd>(this);
    GameManager::OnGameEndEvent.Add<&TimeTracker::OnWaveEnd>(this);
}

void TimeTracker::OnWaveStart(int waveIndex) {
    _waveIndex = waveIndex;
    _isWaveActive = true;
    _timer = 0;
}

void TimeTracker::OnFrame() {
    if (!_isWaveActive) return;
    _timer += Time::Step();
    TotalTime += Time::Step();
    _text->text = _pastWaves + TimeLine("#FFEB04", Text("Wave ", _waveIndex + 1), _timer) +
                  TimeLine("#00FFFF", "Total", TotalTime);
}

void TimeTracker::OnWaveEnd() {
    if (!std::exchange(_isWaveActive, false)) return;
    _pastWaves += TimeLine("#00FF00", Text("Wave ", _waveIndex + 1), _timer);
    _text->text = _pastWaves + TimeLine("#00FFFF", "Total", TotalTime);
}

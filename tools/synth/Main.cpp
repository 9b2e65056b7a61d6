// synth CONTENT OUTPUT: plays what each sounds.jsonc below CONTENT describes into WAV files in the same folders below OUTPUT.
#include "../Jobs.h"
#include "Sound.h"
#include "base/Log.h"

int main(int count, char** arguments) {
    if (count != 3) return Log::Error("usage: synth CONTENT OUTPUT"), 2;
    Mistakes mistakes;
    std::vector<Job> jobs;
    EachEntry(arguments[1], arguments[2], "sounds.jsonc", [&](const Node& entry, const std::string& folder) {
        Sound sound;
        Reading reading;
        ReadValue(sound, entry, reading);
        jobs.push_back({entry, Text(folder, "/", entry.name, ".wav"), [=](const std::string& file) { SaveWav(Play(sound), file); }});
    });
    if (!ReportAll(mistakes) || !RunAll(jobs)) return 1;
    RemoveOthers(arguments[2], ".wav", jobs);
}

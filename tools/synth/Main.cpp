// synth CONTENT OUTPUT: plays what each sounds.jsonc below CONTENT describes into WAV files in the same folders below
// OUTPUT.
#include "../Jobs.h"
#include "Sound.h"
#include "base/Log.h"

int main(int count, char** arguments) {
    if (count != 3) {
        Log::Error("usage: synth CONTENT OUTPUT");
        return 2;
    }
    const std::string content = arguments[1], output = arguments[2];
    Mistakes mistakes;
    std::vector<Job> jobs;
    EachEntry(content, output, "sounds.jsonc", [&](const Node& entry, const std::string& folder) {
        Sound sound;
        Reading reading;
        ReadValue(sound, entry, reading);
        jobs.push_back({entry, Text(folder, "/", entry.name, ".wav"), Printed(entry),
                        [=](const std::string& file) { SaveWav(Play(sound), file); }});
    });
    if (!ReportAll(mistakes)) return 1;
    return MakeAll(output + "/.played", {jobs}) ? 0 : 1;
}

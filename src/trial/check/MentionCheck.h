#pragma once
#include "base/Mention.h"

// Hears all names that files give to texts, rows and assets while it lives.
class MentionCheck {
public:
    MentionCheck() : _outer(std::exchange(Mention::heard, &_heard)) {}
    ~MentionCheck() { Mention::heard = _outer; }
    MentionCheck(const MentionCheck&) = delete;
    MentionCheck& operator=(const MentionCheck&) = delete;

    void Report() const;  // those that nothing bears; the tables must be loaded

private:
    std::vector<Mention> _heard;
    std::vector<Mention>* _outer;
};

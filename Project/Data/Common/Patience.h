#pragma once

#include "Engine/Core/DateTime.h"

#include <limits>
#include <map>

// Decides when the game may ask the server about tasks that have ended by the client's clock, such as drills. A server
// that is busy, or whose clock is behind, may still call a task unfinished. While the answers change nothing, each
// pause is a quarter of the time since the first answer. So the player waits at most a quarter longer than necessary.
//
// A task is recognised by the time when it ended, since a reply may replace its record.
class Patience
{
public:
    // In seconds.
    static constexpr double SHORTEST_PAUSE = 1, LONGEST_PAUSE = 60;

    bool MayAsk(DateTime end) const;
    // Call this when the server has answered, or when the request has failed.
    void OnAnswer(DateTime end);

private:
    struct Answers
    {
        double first, last;
    };

    std::map<DateTime, Answers> m_Answers;
    double m_LastAnswer = -std::numeric_limits<double>::infinity();
};

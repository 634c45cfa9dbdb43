// What all players of the game server share.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <string>

namespace peer {
class Accounts;
class Diary;
class Faults;
class GameAnswers;
class Payments;

struct GameWorld {
    Accounts& accounts;
    Payments& payments;
    Faults& faults;
    std::int64_t startTime;  // seconds since 1970; another one makes clients start anew
    Diary& diary;
    bool refuses;
    bool rewardsAttendance;
    std::function<void(const std::string& line)> log;
    std::mutex mutex = {};                                    // one request after the other
    std::map<std::int64_t, const GameAnswers*> players = {};  // the connection with which each came last
};

}  // namespace peer

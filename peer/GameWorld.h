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
    std::int64_t startTime;  // seconds since 1970; when it changes, clients start anew
    Diary& diary;
    bool refuses;
    bool rewardsAttendance;
    std::function<void(const std::string& line)> log;
    std::mutex mutex = {};                                    // requests are answered one after the other
    std::map<std::int64_t, const GameAnswers*> players = {};  // the latest connection of each player
};

}  // namespace peer

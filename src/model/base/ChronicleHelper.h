// Tells how far the server's chronicle has come, and what it has opened so far. It counts in whole units of time. A
// content opens when its first step is over, and closes after its last one.
//     if (const auto [open, why] = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::Hero, kind); !open) ...
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <utility>

#include "core/EnumsFwd.h"
#include "core/time/Time.h"

namespace game {
struct ChronicleStepObj;
namespace gen {
struct COMMON_CHRONICLE_INFO_CHRONICLECONTENTS;
}

namespace ChronicleHelper {

enum FailedRewardReasonFlag : std::uint32_t {
    NONE = 0,
    CHRONICLE_PROCESSING = 2,
    CHRONICLE_LOCKED = 4,
    INVALID_CHRONICLE = 8,
    INVALID_WORLD_MISSION = 16,
    WORLD_MISSION_FAILED = 32,
    ALREADY_REWARDED = 64,
    MISSION_REWARD_NOT_EXIST = 128,
    GUILD_CHRONICLE_PREV_JOIN = 256,
    GUILD_CHRONICLE_NO_GUILD = 512,
    USER_CHRONICLE_JOINTIME = 1024,
};
enum EnumSharedFlag : std::uint32_t { SERVER_TRANS = 2, SERVER_INVASION = 4 };

DateTime GetChronicleStartTime();
DateTime AddSecFromChronicleStartTime(std::int64_t seconds);
std::int32_t ConvertSecToTimeCount(std::int64_t seconds);  // `seconds` since the start, in units
std::int32_t GetChronicleTimeCount();                      // the current unit; -1 before the start

// Steps are named by their kind. An unknown step is neither locked nor running nor over.
bool IsChroniclePeriod(std::uint64_t startKIND, std::uint64_t endKIND);  // from startKIND's begin to endKIND's end
bool IsLockedChronicleStep(std::uint64_t kind);                          // the step hasn't begun
bool IsFinshedChronicleStep(std::uint64_t kind);

struct Verified {
    bool open = true;
    std::string why;  // the reason, for the player
};
using Content = gen::COMMON_CHRONICLE_INFO_CHRONICLECONTENTS;
Verified VerifyRequirement(EnumChronicleCategory category, std::int64_t value);  // without a row it is open
Verified VerifyRequirement(const Content& content);

// The highest value that is open, such as a hero's level. `found` is false when none is open.
struct MaxValue {
    bool found = false;
    std::int64_t value = 0;
};
MaxValue TryGetMaxValue(EnumChronicleCategory category);
std::optional<DateTime> TryGetChronicleContentEndTime(EnumChronicleCategory category, std::int64_t kind);

std::uint32_t GetFailedRewardReason(std::uint64_t kind);  // a combination of FailedRewardReasonFlag
int GetRemainChronicleRewardCount();                      // steps whose reward waits for the player
inline bool IsSharedContentsFlag(std::uint32_t flags, EnumSharedFlag flag) {
    return (flags & flag) != 0;
}

}  // namespace ChronicleHelper
}  // namespace game

// The tutorials that the player has completed.
#pragma once
#include "core/Enums.h"
#include "core/ObjID.h"
#include "net/answer/INFO_TUTORIAL.h"

namespace peer {

constexpr std::int64_t kFirstTutorial = 1, kMachineGunTutorial = 2, kRunwayTutorial = 3;  // as in COMMON_TUTORIAL_INFO
inline game::answer::INFO_TUTORIAL Learned(std::int64_t tutorial) {
    constexpr std::int32_t kCompleted = 1;
    return {.ContentsID = static_cast<std::int64_t>(game::ObjID::MakeContentID(game::EnumCategory::Tutorial, tutorial)),
            .State = kCompleted};
}

struct Tutorials {
    bool isUntaught = false;  // the first tutorial is still ahead
    bool isRunwayClean = false;
    bool hasPractised = false;  // has won a practice fight
};

}  // namespace peer

// What a tutorial asks of the home base: publish(TutorialMessage{TutorialMessage::StartFire}).
#pragma once
#include <cstdint>

namespace game {

struct TutorialMessage {
    enum ID { StartDamWater, StartFire, OutFire, OnBuilding, FireSuppression };
    ID event{};
    std::uint64_t contentID = 0;  // of the building that it is for; 0: all that can react
};

}  // namespace game

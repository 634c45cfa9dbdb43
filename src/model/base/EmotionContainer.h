// Animals, bombs and other things that turn up in the player's territory. So far only what listeners hear of them.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_EMOTION_ANIMAL_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_EMOTION_ANIMAL_REWARD;
    ObjID objID;
    std::vector<ObjID> resources;
};
struct DATA_BASE_INFO_EMOTION_BOMB_RESULT {  // without it when the server refused
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_EMOTION_BOMB_RESULT;
    ObjID objID;
    bool result = false;
    std::vector<ObjID> resources;
};

}  // namespace game

// Marks an object as made by a pool, and tells by which.
#pragma once
#include <memory>
#include <string>

#include "engine/SceneObject.h"

namespace game {

class PoolEntity : public engine::Component {
public:
    std::string Group, Key;
    bool IsIdle = false;               // it lies in its pool
    double LastPushTime = 0;           // when it was returned, in frame time
    std::shared_ptr<void> Membership;  // the pool counts its holders, so destroyed objects don't count
};

}  // namespace game

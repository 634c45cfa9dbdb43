// On every object that a pool made: whose it is.
#pragma once
#include <memory>
#include <string>

#include "engine/SceneObject.h"

namespace game {

class PoolEntity : public engine::Component {
public:
    std::string Group, Key;
    bool IsIdle = false;               // it lies in its pool
    double LastPushTime = 0;           // when it came to lie there, in frame time
    std::shared_ptr<void> Membership;  // the pool counts the holders, so one destroyed anywhere is no longer counted
};

}  // namespace game

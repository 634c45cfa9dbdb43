// Data of the game server that doesn't belong to a player. A reboot destroys it, and the next use creates it anew.
//     Global::ContentStateManager().GetContentStateActive(EnumContentState::ENABLE_ADMOB)
#pragma once
#include <memory>

#include "core/TSingleton.h"

namespace game {
#define CONTENT(name) class name;
#include "model/GlobalContents.def"
#undef CONTENT

class Global final : public TSingleton<Global> {
public:
#define CONTENT(name) static game::name& name();
#include "model/GlobalContents.def"
#undef CONTENT

private:
    friend TSingleton;
    Global();
    ~Global() override;

    struct Contents;
    std::unique_ptr<Contents> m_contents;
};

}  // namespace game

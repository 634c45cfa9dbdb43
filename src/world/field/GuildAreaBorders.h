// The borders of the land that cities and guilds claim, as the field map shows them.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/SceneObject.h"

namespace game {
using namespace engine;

class BezierOutlineRenderer;

class GuildAreaBorders final : public Component {
public:
    void awake() override;
    void update() override;

private:
    void Draw();

    std::uint32_t m_version = 0;
    std::vector<Ref<BezierOutlineRenderer>> m_borders;
};

}  // namespace game

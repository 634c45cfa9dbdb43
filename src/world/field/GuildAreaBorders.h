// The borders of the land that cities and guilds claim, as the field map shows them.
#pragma once
#include "engine/SceneObject.h"
#include "model/field/AreaMap.h"

namespace game {
using namespace engine;

class BezierOutlineRenderer;

class GuildAreaBorders final : public Component {
public:
    void awake() override;
    void update() override;

private:
    struct Border {
        AreaMap::Outline outline;
        Ref<BezierOutlineRenderer> line;
    };
    void Draw();
    BezierOutlineRenderer& Make(const AreaMap::Outline& outline);

    std::uint32_t m_version = 0;
    std::vector<Border> m_borders;
};

}  // namespace game

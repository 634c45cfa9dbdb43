// Settings for a tool that scatters fixtures over a map: which ones, how densely, and where.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "core/FieldCell.h"
#include "engine/SceneObject.h"

namespace game {

class FixtureDeployer final : public engine::Component {
public:
    enum class DeployType { Whole, Block, Regular, Rect, Area };
    struct FixtureDeploy {
        engine::Ref<engine::SceneObject> fixtureTemplate;  // its name is the group's name
        DeployType deployType = DeployType::Whole;
        int density = 0;
        bool check = true;
    };
    struct Ring {
        CellRect include, exclude;
    };

    std::vector<FixtureDeploy> fixtureGroup;
    std::vector<CellRect> deployAtRects, deployAtAreas;  // areas are nested, the innermost first
    std::size_t deployAtRectIdx = 0, deployAtAreaIdx = 0;
    int deployAtAreaPad = 0;  // cells
    int gridPerBlock = 16;
    bool checkAll = false, deployAtRect = false, deployAtArea = false;  // what the tool is to do

    void ResetList() { fixtureGroup.clear(); }
    const FixtureDeploy* GetFixtureDeploy(std::string_view name) const {
        const auto found = std::ranges::find_if(fixtureGroup, [=](const auto& group) {
            return group.fixtureTemplate && group.fixtureTemplate->name == name;
        });
        return found == fixtureGroup.end() ? nullptr : &*found;
    }
    std::optional<CellRect> GetDeployRect() const {
        return deployAtRectIdx < deployAtRects.size() ? std::optional(deployAtRects[deployAtRectIdx]) : std::nullopt;
    }
    std::optional<Ring> GetDeployArea() const {  // the area without the next inner one
        if (deployAtAreaIdx >= deployAtAreas.size()) return {};
        const CellRect outer = deployAtAreas[deployAtAreaIdx].Grown(deployAtAreaPad);
        if (deployAtAreaIdx == 0) return Ring{outer, {{outer.first.x - 1, outer.first.y - 1}, 0, 0}};
        return Ring{outer, deployAtAreas[deployAtAreaIdx - 1].Grown(-deployAtAreaPad)};
    }
};

}  // namespace game

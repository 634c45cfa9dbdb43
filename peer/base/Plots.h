// The buildings on a player's plots: farms, ironworks and banks. They fill up until all are harvested together. To tear
// one down takes a moment.
//     if (plots.Build(request, now)) …
//     const Harvest harvest = plots.Reap(builder, now);
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "core/Enums.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "peer/base/Builder.h"

namespace peer {

struct Harvest {
    std::int64_t food = 0, iron = 0, dollars = 0;
};

class Plots {
public:
    // Times are game time in milliseconds. None: the plot is taken, or isn't for this kind of building.
    std::optional<game::answer::INFO_BUILDING> Build(const game::proto::GS_BUILDING_CONSTRUCT_REQ& asked,
                                                     std::int64_t now);
    std::vector<game::answer::INFO_BUILDING> All(std::int64_t now) const;
    std::vector<game::ObjID> Standing(std::int64_t now) const;  // only the ids of all
    Harvest Reap(const Builder& builder, std::int64_t now);     // builder: knows their levels

    // None: nothing stands there, or it is being torn down already.
    std::optional<game::answer::INFO_TIMEDTASK> TearDown(const game::ObjID& building, std::int64_t now);
    // Stops tearing it down. None: it isn't being torn down.
    std::optional<game::answer::INFO_TIMEDTASK> Keep(const game::ObjID& building, std::int64_t now);
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);  // null: the task belongs to another part
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;

private:
    struct Field {
        game::eBuildingKind kind{};
        std::int64_t reaped = 0;
        std::optional<game::answer::INFO_TIMEDTASK> end = {};  // set while it is being torn down
        bool Stands(std::int64_t now) const { return !end || now < end->EndTime; }
    };
    Field* At(const game::ObjID& building, std::int64_t now);
    std::map<int, Field> m_fields{{51, {game::eBuildingKind::FARM}}};  // by plot
    int m_works = 5 * kMillion + 700;
};

}  // namespace peer

// What stands on a player's plots: farms, ironworks and banks. They fill up until all are harvested together, and can
// be torn down, which takes a moment.
//     if (fields.Build(request, now)) …
//     const Harvest harvest = fields.Reap(now);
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
    // Times are game time in milliseconds. None: the plot is taken, or no such thing stands on plots.
    std::optional<game::answer::INFO_BUILDING> Build(const game::proto::GS_BUILDING_CONSTRUCT_REQ& asked,
                                                     std::int64_t now);
    std::vector<game::answer::INFO_BUILDING> All(std::int64_t now) const;
    Harvest Reap(const Builder& builder, std::int64_t now);  // who knows how good they are

    // None: nothing stands there, or it goes already.
    std::optional<game::answer::INFO_TIMEDTASK> TearDown(const game::ObjID& building, std::int64_t now);
    std::optional<game::answer::INFO_TIMEDTASK> Keep(const game::ObjID& building, std::int64_t now);  // after all
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);  // null: it isn't one of these
    std::vector<game::answer::INFO_TIMEDTASK> Work(std::int64_t now) const;

private:
    struct Field {
        game::eBuildingKind kind{};
        std::int64_t reaped = 0;
        std::optional<game::answer::INFO_TIMEDTASK> end = {};  // while it is torn down
        bool Stands(std::int64_t now) const { return !end || now < end->EndTime; }
    };
    Field* At(const game::ObjID& building, std::int64_t now);
    std::map<int, Field> m_fields{{51, {game::eBuildingKind::FARM}}};  // by their plots
    int m_works = 5 * kMillion + 700;
};

}  // namespace peer

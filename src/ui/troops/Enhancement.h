// One stat of a unit, and what enhancing it by a grade brings and costs. Damage covers all attacks of the unit.
//     const Enhancement step(unit, EnumBuffCategory::BaseDamage);  // from the player's grade
//     SendHandle::SendGS_UNIT_STAT_ENHANCE_REQ(step.stats, unit.ContentID(), step.grade);
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

struct Enhancement {
    struct Line {
        std::string name, now, next;
        std::string kept;  // the present value, for a line without an arrow; empty: only the next grade brings it
    };
    Enhancement(const ObjID& unit, EnumBuffCategory stat) : Enhancement(unit, stat, GradeOf(unit, stat)) {}
    Enhancement(const ObjID& unit, EnumBuffCategory stat, std::uint32_t grade);
    static std::uint32_t GradeOf(const ObjID& unit, EnumBuffCategory stat);

    std::vector<std::uint64_t> stats;  // ids for requests; these stats rise together
    std::uint32_t grade = 0;
    bool isHighest = false;
    std::string title;
    std::vector<Line> figures, groupBuffs;  // groupBuffs are for all units of the category
    std::int64_t rate = 0;                  // chance of success, in basis points
    std::vector<ObjID> costs;
};

struct EnhancementLine {
    Bound<Label> lbl_buffName{"lbl_buffName"};
    Bound<SceneObject> go_BuffLeftValue{"go_BuffLeftValue"}, go_BuffArrow{"go_BuffArrow"};
    Bound<Label> lbl_buffCurrentValue{"go_BuffLeftValue/lbl_buffCurrentValue"}, lbl_buffNextValue{"lbl_buffNextValue"};
};
// Shows the values now and after enhancing, with an arrow between them. Without `changes`: only the values now.
void ShowLines(const BoundGroups<EnhancementLine>& places, const std::vector<Enhancement::Line>& lines, bool changes);

}  // namespace game

// One figure of a unit and what enhancing it by a grade brings and takes. Damage is that of all its attacks together.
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
        std::string kept;  // as it reads alone; empty: only the next grade brings it
    };
    Enhancement(const ObjID& unit, EnumBuffCategory stat) : Enhancement(unit, stat, GradeOf(unit, stat)) {}
    Enhancement(const ObjID& unit, EnumBuffCategory stat, std::uint32_t grade);
    static std::uint32_t GradeOf(const ObjID& unit, EnumBuffCategory stat);

    std::vector<std::uint64_t> stats;  // that rise together, as requests name them
    std::uint32_t grade = 0;
    bool isHighest = false;
    std::string title;
    std::vector<Line> figures, groupBuffs;  // the latter are for all units of the category
    std::int64_t rate = 0;                  // how likely the next grade is, in basis points
    std::vector<ObjID> costs;
};

struct EnhancementLine {
    Bound<Label> lbl_buffName{"lbl_buffName"};
    Bound<SceneObject> go_BuffLeftValue{"go_BuffLeftValue"}, go_BuffArrow{"go_BuffArrow"};
    Bound<Label> lbl_buffCurrentValue{"go_BuffLeftValue/lbl_buffCurrentValue"}, lbl_buffNextValue{"lbl_buffNextValue"};
};
// Both values with an arrow between them, or only what stays as it is.
void ShowLines(const BoundGroups<EnhancementLine>& places, const std::vector<Enhancement::Line>& lines, bool changes);

}  // namespace game

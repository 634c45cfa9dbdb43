#include "world/troops/LineUp.h"

#include <algorithm>
#include <string_view>

#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "world/GraphicSetting.h"

namespace game {

using Squads = std::vector<FieldBattleSquadInfo>;

static bool ShowsHeroes(const FieldTaskObj& march) {
    using enum GraphicSetting::Custom_QualitySetting;
    const auto quality = GraphicSetting::customQualitySetting;
    const bool isOfGame = march.OwnerID.Category() == EnumCategory::IsleInvaderEvent ||
                          (march.OwnerID.Category() == EnumCategory::User && march.OwnerID.KIND() == 1);
    return !isOfGame && (quality == HIGH || (quality == MIDDLE && march.OwnerID == User::ObjID()));
}

static Squads SquadsOf(const FieldTaskObj& march) {
    Squads squads = march.AttkSquads;
    if (!march.IsRallyLeader() || march.IsCombackFinish()) return squads;
    for (const ObjID& id : march.RallyInfo.MemberIds) {
        const auto member = id == march.MyObjID ? nullptr : Field::FieldTaskContainer().GetData(id);
        if (member) squads.insert(squads.end(), member->AttkSquads.begin(), member->AttkSquads.end());
    }
    return squads;
}

static void AddKind(std::vector<std::int64_t>& kinds, std::int64_t kind) {
    if (kind != 0 && !std::ranges::count(kinds, kind)) kinds.push_back(kind);
}

std::vector<TroopUnit> LineUp(const FieldTaskObj& march) {
    // The columns of a row with so many units, in the order in which they fill.
    constexpr std::string_view kColumns[] = {"", "3", "24", "324", "2415", "32415", "241506", "3241506"};
    using enum EnumCategory;

    const Squads squads = SquadsOf(march);
    if (squads.empty()) return {{FieldTask, static_cast<std::int64_t>(march.FieldTaskKind())}};
    const bool hasSkin =
        march.IsUseTroopSkin() && COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(march.TroopSkinKIND) != nullptr;
    if (hasSkin) return {{squads.front().category, squads.front().kind}};

    const std::size_t width = march.IsRallyType() ? 7 : 5;
    std::vector<TroopUnit> units;
    int row = 0;
    for (const EnumCategory category : {Hero, Soldier, Vehicle, Aircraft}) {
        std::vector<std::int64_t> kinds;
        if (category == Hero && ShowsHeroes(march)) {
            for (const auto& squad : march.AttkSquads) AddKind(kinds, squad.hero);
        }
        for (const auto& squad : squads) {
            if (squad.category == category) AddKind(kinds, squad.kind);
        }
        if (kinds.empty()) continue;
        kinds.resize(std::min(kinds.size(), width));
        for (std::size_t i = 0; i < kinds.size(); ++i) {
            const int column = kColumns[kinds.size()][i] - '0';
            units.push_back({category, kinds[i], row * TroopUnit::kColumns + column});
        }
        ++row;
    }
    return units;
}

}  // namespace game

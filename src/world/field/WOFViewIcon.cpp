/*
 * Chooses the picture for a field object and decides whether it is shown at the present zoom.
 * Refresh joins the two: GetEnumIcon turns category, kind, level and guild into a picture number,
 * and IsWanted switches the parts in ScaleTargets on or off. The view keeps no choice of its own,
 * so a change of guild, level or zoom shows only after another Refresh. A click zooms in on the
 * object.
 */
#include "world/field/WOFViewIcon.h"

#include "core/content/GuildBuildingKind.h"
#include "data/rows/IQDT.h"
#include "data/rows/ResourcePoint.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODGemMine.h"
#include "world/WorldPlates.h"
#include "world/field/SeamlessManager.h"

namespace game {

eWorldObjectIcon WOFViewIcon::GetEnumIcon() const {
    using enum eWorldObjectIcon;
    const ObjID id = OID();
    // A player without a guild has the number 0. Without the first test, objects of no guild would
    // count as friendly, because 0 equals 0.
    const bool isOfMyGuild = User::GuildDBID() != 0 && Record().GuildID == User::GuildDBID();
    switch (id.Category()) {
        case EnumCategory::Monster:
            return id.KIND() < 1000 ? IsleUser_Mine : IsleUser_Enemy;
        case EnumCategory::IsleUser:
            if (id == User::Instance().IsleObjID) return IsleUser_Mine;
            return isOfMyGuild ? IsleUser_Ally : IsleUser_Enemy;
        case EnumCategory::IsleResource: {
            constexpr eWorldObjectIcon kIcons[] = {IsleUser_Mine, Resource_Food, Resource_Oil, Resource_Iron,
                                                   Resource_Dollar};
            // Gold mines are sorted out first, since their picture depends on the level and not on
            // the kind.
            if (Util::IsGoldMine(id)) return Record().Level == 2 ? Resource_Gold_2 : Resource_Gold_1;
            // The kind is the index: 2 gives Resource_Oil, while 5 or more lies outside the table
            // and falls back to IsleUser_Mine.
            return id.KIND() < std::size(kIcons) ? kIcons[id.KIND()] : IsleUser_Mine;
        }
        case EnumCategory::GuildBuilding:
            switch (static_cast<EnumGuildBuildingKind>(id.KIND())) {
                case EnumGuildBuildingKind::Headquarters:
                    return isOfMyGuild ? Guild_HQ : Guild_HQ_Enemy;
                case EnumGuildBuildingKind::ControlTower:
                    return isOfMyGuild ? Guild_ControlTower : Guild_ControlTower_Enemy;
                default:
                    return IsleUser_Mine;
            }
        case EnumCategory::IsleOutpost:
            return Outpost;
        case EnumCategory::City: {
            const auto* const row = Util::CityRowOf(id);
            // A city without a row gets grade 0 and so the plain City picture, like every grade
            // other than 1 and 3.
            const int grade = row ? row->GetGrade() : 0;
            return grade == 1 ? City_Small : grade == 3 ? City_Capital : City;
        }
        case EnumCategory::Mine: {
            const auto* const row = FIELD_CASE_JAM_MINE_INFO::GetTABLE(static_cast<std::int64_t>(id.KIND()));
            const int level = row ? row->Level : 0;
            return level == 2 ? Mine_2 : level == 3 ? Mine_3 : Mine_1;
        }
        default:
            return IsleUser_Mine;
    }
}

bool WOFViewIcon::IsWanted() const {
    const auto wanted = SeamlessManager::ActiveIcons();
    const EnumLODType lod = SeamlessManager::LODType();
    switch (OID().Category()) {
        case EnumCategory::IsleUser:
        case EnumCategory::IsleOutpost:
            return wanted.bGuild_Alliance;
        case EnumCategory::IsleResource:
            return !Util::IsGoldMine(OID()) || lod < EnumLODType::LOD_3;
        case EnumCategory::Mine:
            return lod < EnumLODType::LOD_3;
        case EnumCategory::GuildBuilding: {
            const bool isTower = OID().KIND() == static_cast<std::uint64_t>(EnumGuildBuildingKind::ControlTower);
            // Control towers vanish from LOD_3 on, while other guild buildings depend on
            // bGuild_Tower alone.
            return wanted.bGuild_Tower && !(isTower && lod >= EnumLODType::LOD_3);
        }
        case EnumCategory::City:
            return lod > EnumLODType::LOD_1;
        default:
            return true;
    }
}

void WOFViewIcon::awake() {
    // Parts that are already listed stay as they are. The icon's own object is only the default.
    if (ScaleTargets.empty()) ScaleTargets.emplace_back(icon->object());
}
void WOFViewIcon::Refresh() {
    icon->Show(static_cast<int>(GetEnumIcon()));
    for (const auto& part : ScaleTargets) part->setActive(IsWanted());
    if (WorldPlates* const plates = WorldPlates::Instance()) {
        // The plate follows the HUD setting for this object, not IsWanted.
        plates->Keep(this, SeamlessManager::CheckHUDSet(OID()).headUp, Plate::IconMark{});
    }
}
void WOFViewIcon::OnClick() {
    if (CanClick()) SeamlessZoomIn();
}

}  // namespace game

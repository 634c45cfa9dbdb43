/*
 * Shows a guild's building on the field map, from construction to removal, and handles its menu.
 * Refresh compares the record with the status and level kept from the call before, and so notices
 * when work has ended; it then opens the menu again if that is showing. Events start the turret's
 * shot, the harvest effect or another Refresh. For the menu, Open combines a category for the kind
 * of building with the number from MenuType, while OnVerifyOrder and IsOrderDimmed ask
 * GuildManager the same questions.
 */
#include "world/field/WOFViewGuildBuilding.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/content/Defines.h"
#include "core/content/GuildBuildingKind.h"
#include "core/math/UMath3d.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "engine/Frame.h"
#include "engine/Timer.h"
#include "events/FieldEvents.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/field/GuildAreas.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/GuildLand.h"
#include "model/guild/GuildRelations.h"
#include "model/guild/MyGuild.h"
#include "world/WorldPlates.h"
#include "world/field/FieldKinds.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum EnumGuildBuildingStatus;

bool WOFViewGuildBuilding::IsWall(const ObjID& id) {
    return id.Category() == EnumCategory::GuildBuilding &&
           id.KIND() == static_cast<std::uint64_t>(EnumGuildBuildingKind::Wall);
}
int WOFViewGuildBuilding::WallModelOf(const FieldObjectData& wall) {
    // Each side with a wall of the same guild adds a bit: 1 for lower x, 2 for lower y, 4 for
    // higher y, 8 for higher x. Walls on both sides along x give 1 + 8 = 9, and a wall alone gives
    // 0. The distance has to be 1, which leaves out diagonal neighbours (2) and the wall itself
    // (0).
    int model = 0;
    for (const auto& other : Field::FieldObjectContainer().GetCollectionByGuildID(wall.GuildID)) {
        if (!IsWall(other->MyObjID)) continue;
        const int x = other->PosX - wall.PosX, y = other->PosY - wall.PosY;
        if (std::abs(x) + std::abs(y) == 1) model |= x < 0 ? 1 : y < 0 ? 2 : y > 0 ? 4 : 8;
    }
    return model;
}

bool WOFViewGuildBuilding::IsOurs() const {
    return User::GuildDBID() != 0 && Building().GuildID == User::GuildDBID();
}

void WOFViewGuildBuilding::Refresh() {
    WOViewField::Refresh();
    if (Util::IsResourceBuilding(Kind())) m_gathering.Show(*this, {1, 0, 1});
    if (SceneObject* const icon = object().find("Mine")) icon->setActive(SeamlessManager::ActiveIcons().bGuild_Tower);
    // Both values are replaced before the early returns, so that the next call always compares
    // with this one. Otherwise a finished building could be noticed again and again.
    const auto before = std::exchange(m_status, Building().Status);
    const int levelBefore = std::exchange(m_level, Building().Level);
    if (before != Constructing && before != Upgrading) return;
    if (Building().Status != Active) return;
    // An upgrade that ends with a lower level than before gets no effect. Neither does a finished
    // construction, though both still reach the menu below.
    if (before == Upgrading && Building().Level >= levelBefore) {
        SceneObject* const at = trFXRootBuild ? trFXRootBuild.get() : Center.get();
        EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_UPGRADE_COMPLETE_GUILDBUILDING, at);
    }
    const WorldPlates* const plates = WorldPlates::Instance();
    if (plates && plates->IsOpenedWorldObjectMenu(OID())) Open();  // the menu offers more now
}
void WOFViewGuildBuilding::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    const bool isInWork = Building().Status == Constructing || Building().Status == Upgrading;
    // Walls show no name. The icon for contributing depends on GuildRelations, but the progress is
    // for the building's own guild only.
    plates.Keep(this, isOnScreen && !IsWall(OID()), Plate::Name{.AlwaysShowName = false});
    plates.Keep(this, isOnScreen && isInWork && GuildRelations::IsBuildingInField(OID()),
                Plate::NoticeIcon{.operation = eWorldObjectOrder::GuildBuildingContribute});
    plates.Keep(this, isOnScreen && isInWork && IsOurs(),
                Plate::TimedTask{.fPercent = MyGuild::GuildBuildingContainer().GetConstructionProgressValue(OID())});
    plates.Keep(this, isOnScreen && Util::IsResourceBuilding(Kind()),
                Plate::MarchTalk{.eUIType = Plate::MarchTalk::UIType::GUILD_RESOURCE_DOUBLE});
}

// The status in the building's last record tells how it has ended.
double WOFViewGuildBuilding::Leave() {
    // With any other last status the building goes without an effect.
    const int effect = Building().Status == Destroyed ? CLIENT_EFFECT_INFO::FX_FIELD_EXPLOSION_GUILDBUILDING
                       : Building().Status == Removed ? CLIENT_EFFECT_INFO::FX_FIELD_BUILD_PLACEMENT
                                                      : 0;
    if (effect) PlayInItsPlace(effect, trFXRootBuild ? *trFXRootBuild : *Center);
    return 0;
}

void WOFViewGuildBuilding::OnGameEvent(std::string_view, const EventParam& param) {
    const auto* const missile = param.As<FIELD_MISSILE_ATTACK>();
    // While m_firing is set, further missiles of this turret aren't shown. Fire takes about 1.6
    // seconds for a full shot, as its pause counts too.
    if (missile && missile->ShooterID == OID() && missile->Type == EnumMissileType::Guild && !m_firing) {
        m_firing = run(Fire(missile->FieldTaskID));
    }
    if (param.As<FIELD_GUILD_GEM_MINE_HARVEST>() || param.As<FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER>()) {
        SceneObject* const at = trFXRootHarvest ? trFXRootHarvest.get() : Center.get();
        EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_JAMMINE_HARVEST_02, at);
    }
    if (param.As<DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION>()) Refresh();
}
// The members of a rally are where its leader is.
static Vec3 PlaceOf(const FieldTaskObj& march) {
    // A march that isn't moving is taken to be at its start. If the leader's march can't be found,
    // the member's own progress is used.
    if (!march.IsMovingState()) return march.GetStartPos();
    const auto leader = march.IsGotoRallyAttackTarget()
                            ? Field::FieldTaskContainer().GetData(march.RallyInfo.LeaderFieldTaskID)
                            : nullptr;
    return (leader ? *leader : march).CalcProgressPos();
}
// A turret turns, shoots, and then pauses before the next shot. Its barrel points to the left of the model.
Routine WOFViewGuildBuilding::Fire(ObjID target) {
    constexpr float kTurn = 0.1f;
    constexpr Vec3 kUp{0, 1, 0};
    const auto march = Field::FieldTaskContainer().GetData(target);
    if (!march) co_return;
    SceneObject& head = Part("turret_head");
    const Quat from = head.rotation();
    // The target's place is read once, before the turn, so the turret doesn't follow a march that
    // moves on meanwhile. Without the heights, the head turns about the vertical axis only and
    // never tilts.
    Vec3 way = PlaceOf(*march) - head.position(), barrel = rotate(from, {-1, 0, 0});
    way.y = barrel.y = 0;
    const float angle = UMath3d::SignedVectorAngle(barrel, way, kUp);
    // Each step is calculated from the first rotation, not from the last step, so errors don't add
    // up: after 0.05 of the 0.1 seconds the head has turned by half the angle.
    for (float time = 0; time < kTurn; time += static_cast<float>(frame().delta)) {
        head.setRotation(angleAxis(angle * time / kTurn, kUp) * from);
        co_await nextFrame();
    }
    // The loop stops short of the full angle, by more if frames are long, so the end position is
    // set here.
    head.setRotation(angleAxis(angle, kUp) * from);
    SceneObject* const muzzle = object().find("fov_gd_head_01");
    EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_GUILD_TURRET_ATTACK, muzzle ? muzzle : &head);
    co_await seconds(1.5);
}

void WOFViewGuildBuilding::PlaySummonEffect() {
    if (!Center) return;
    // Hidden first, so that a new summon starts the effect from its beginning.
    m_summon.Hide();
    m_summon.Show(CLIENT_EFFECT_INFO::FX_RAID_DEVICE_SUMMON_EFFECT, *Center);
    after(0.5, [this] { SoundManager::Play_SFX(Defines::SFX_FIELD_RAID_SUMMON_SOUND, Center); });
}

// Touches

static bool NeedsLand(eWorldObjectOrder order) {
    // These orders work only while the area function is open for the building.
    return order == eWorldObjectOrder::FieldUpgrade || order == eWorldObjectOrder::FieldResourceMove;
}
static bool IsAttack(eWorldObjectOrder order) {
    return order == eWorldObjectOrder::FieldAttack || order == eWorldObjectOrder::FieldJointAttack;
}
bool WOFViewGuildBuilding::OnVerifyOrder(eWorldObjectOrder order) {
    if (IsAttack(order)) {
        // The player is told the reason here, as a dimmed attack order may still be given.
        const auto reason = GuildManager::IsAttackable(Building());
        if (reason != GuildManager::FailedReason::NONE) GuildManager::ShowFailedMessage(reason);
        return reason == GuildManager::FailedReason::NONE;
    }
    if (!NeedsLand(order) || GuildManager::IsBuildingInAreaFunctionOpen(OID())) return true;
    PlayerMessage::Toast(Util::Text(Util::IsRegionCreateObject(OID()) ? "E_COMMON_TOWER_DEACTIVATE"
                                                                      : "E_GUILD_BUILDING_TERRITORY_FUNCTION_CLOSE"));
    return false;
}
bool WOFViewGuildBuilding::IsOrderDimmed(eWorldObjectOrder order) const {
    // Has to keep to the same conditions as OnVerifyOrder, or an order would look available and
    // then be refused.
    if (IsAttack(order)) return GuildManager::IsAttackable(Building()) != GuildManager::FailedReason::NONE;
    return NeedsLand(order) && !GuildManager::IsBuildingInAreaFunctionOpen(OID());
}
std::string WOFViewGuildBuilding::GetSelectDescription() const {
    const bool isOff = Kind() == EnumGuildBuildingKind::ControlTower && !Building().AreaFunctionOpen;
    return isOff ? std::string(Util::Text("FIELD_TOWER_DEACTIVATE")) : "";
}

int WOFViewGuildBuilding::MenuType() const {
    const bool hasGuild = User::GuildDBID() != 0, isResource = Util::IsResourceBuilding(Kind());
    if (!IsOurs()) {
        // For other guilds' buildings, the number is one higher if the player has no guild: 8
        // instead of 7 for an AI building with HP. A resource building then gets 5, which is also
        // the first number of other kinds, but Open gives those another category.
        const int first = isResource ? 4 : Building().IsAI && Util::IsHPBuilding(Kind()) ? 7 : 5;
        return first + !hasGuild;
    }
    switch (Building().Status) {
        case Constructing:
            return 1;
        case Upgrading:
            return isResource ? 0 : 2;
        case Active: {
            if (isResource) {
                const auto gathering = Field::FieldTaskContainer().GetDataByTargetID(
                    OID(), EnumFieldTaskKind::Move, EnumFieldTaskState::CollectResource);
                // A resource building has 3 if some of the player's own troops are gathering
                // there, or else 2.
                return std::ranges::any_of(gathering, [](const auto& march) { return Util::IsMyFieldTask(*march); })
                           ? 3
                           : 2;
            }
            // Here 3 is the menu with the upgrade and 4 the one without, judged by the next level.
            const auto reason = GuildManager::CanShowUpgradeBuildingIcon(OID(), Building().Level + 1);
            return reason == GuildManager::FailedReason::NONE ? 3 : 4;
        }
        default:
            return 0;
    }
}
void WOFViewGuildBuilding::OnClick() {
    if (TakeClick()) Open();
}
// Kept apart from OnClick, since Refresh opens the menu again without a click. Headquarters use
// the category of guild buildings itself, other kinds 700 plus their kind, so a kind of 3 gives
// 703.
void WOFViewGuildBuilding::Open() {
    constexpr std::int64_t kFirstCategory = 700;
    const auto kind = static_cast<std::int64_t>(OID().KIND());
    const bool isMain = Kind() == EnumGuildBuildingKind::Headquarters;
    OpenMenu(isMain ? static_cast<std::int64_t>(EnumCategory::GuildBuilding) : kFirstCategory + kind, MenuType());
}
std::span<const eWorldObjectOrder> WOFViewGuildBuilding::Orders() const {
    using enum eWorldObjectOrder;
    static constexpr eWorldObjectOrder kResource[] = {FieldInformatoin,        FieldCancel,  GuildRemove,
                                                      GuildBuildingContribute, ReturnCombat, FieldResourceMove};
    static constexpr eWorldObjectOrder kRaidDevice[] = {FieldInformatoin, FieldCancel, GuildRemove,
                                                        GuildBuildingContribute, GuildRaid};
    // The order of this list matters, as the return at the end cuts it by position: the first 5 go
    // up to FieldUpgrade, the first 7 up to FieldJointAttack. The lists are static because the
    // returned span only points to them.
    static constexpr eWorldObjectOrder kOthers[] = {FieldInformatoin,        FieldCancel,    GuildRemove,
                                                    GuildBuildingContribute, FieldUpgrade,   FieldAttack,
                                                    FieldJointAttack,        FieldGotoScout, FieldDefenseSupport};
    if (Util::IsResourceBuilding(Kind())) return kResource;
    if (Kind() == EnumGuildBuildingKind::RaidDevice) return kRaidDevice;
    if (Util::HasRegion(Kind())) return kOthers;
    return std::span(kOthers).first(IsWall(OID()) ? 7 : 5);  // the other kinds can't be attacked
}

// Shows the land that the building gives its guild, while its menu is open.
void WOFViewGuildBuilding::ShowArea() const {
    if (Building().GuildID == 0) return;
    const bool isRaid = Kind() == EnumGuildBuildingKind::RaidDevice,
               isMain = Kind() == EnumGuildBuildingKind::Headquarters;
    if (!isRaid && !Util::HasRegion(Kind())) return;
    using Effects = CLIENT_EFFECT_INFO;
    const int effect = isRaid   ? Effects::BASE_GUILD_RAIDDEVICE_ALLY_AREA_EFFECT_KIND
                       : isMain ? (IsOurs() ? Effects::BASE_GUILD_HEADQUATER_ALLY_AREA_EFFECT_KIND
                                            : Effects::BASE_GUILD_HEADQUATER_ENEMY_AREA_EFFECT_KIND)
                                : (IsOurs() ? Effects::BASE_GUILD_CONTROLTOWER_ALLY_AREA_EFFECT_KIND
                                            : Effects::BASE_GUILD_CONTROLTOWER_ENEMY_AREA_EFFECT_KIND);
    // The building's own size is added to the reach. If that makes 24 and the effect usually
    // covers 12, it is scaled by 2.
    const int reach = isRaid ? Util::GetRaidDeviceRegionSize(OID()) : Util::GetRegionSize(OID());
    const auto size = static_cast<float>(reach + VolumeOf(OID()));
    const float usual =
        isMain ? Effects::BASE_GUILD_HEADQUATER_AREA_EFFECT_SCALE : Effects::BASE_GUILD_CONTROLTOWER_AREA_EFFECT_SCALE;
    // Without a usable size or usual scale the effect keeps its scale of 1, which also avoids a
    // division by zero.
    WFieldObjContainer::ShowArea(effect, object(), usual > 0 && size > 0 ? size / usual : 1);
}

}  // namespace game

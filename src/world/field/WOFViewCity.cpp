/*
 * Shows cities and their towers on the field map, with their plates, menus, orders and siege
 * effects. An order first gets the current record in WOFViewSiege::OnOrder, then goes to the
 * virtual Obey, where cities add two orders of their own. A tower works through its city's view:
 * its Refresh refreshes the city, which keeps a skill effect for each tower, and its missile flies
 * from the tower to the city. The tower looks that view up by id each time, as it may be absent.
 */
#include "world/field/WOFViewCity.h"

#include <cmath>

#include "core/PlayerMessage.h"
#include "data/loading/QdtManager.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Animator.h"
#include "events/FieldEvents.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/field/Cities.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/GuildAreas.h"
#include "net/RuntimeData.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldKinds.h"
#include "world/field/FieldOrders.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"

namespace game {

static bool IsUnderSiege(const ObjID& cityOrTower) {
    const auto city = Util::FindCity(cityOrTower);
    return city && city->IsDuringSiegeWar();
}

void WOFViewSiege::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    WOViewField::ShowPlates(plates, isOnScreen);
    // Guild id 0 means no guild. Without the first test, a player without a guild would seem to
    // own a city whose GuildID is 0.
    const bool isOurs = User::GuildDBID() != 0 && Record().GuildID == User::GuildDBID();
    const bool hasTroops = !Field::FieldTaskContainer().GetTaskList_CityRally(OID()).empty();
    plates.Keep(this, isOnScreen && isOurs && hasTroops && IsUnderSiege(OID()),
                Plate::NoticeIcon{.operation = eWorldObjectOrder::FieldCityStationInfo});
}

// Asks for the current record first, as the owner may have changed.
void WOFViewSiege::OnOrder(eWorldObjectOrder order) {
    const auto obey = [this, order](const FieldObjectContainer::Object& object) {
        if (object) Obey(order);
    };
    Field::FieldObjectContainer().CallFieldObjectDetail(OID(), {*this, obey});
}
void WOFViewSiege::Obey(eWorldObjectOrder order) {
    switch (order) {
        case eWorldObjectOrder::FieldInformatoin:
        case eWorldObjectOrder::FieldCityStationInfo:
        case eWorldObjectOrder::FieldCitySeizeSituation:
            return FieldOrders::Give(order, OID());
        case eWorldObjectOrder::FieldJointAttack:
            if (User::GuildDBID() == 0) {
                PlayerMessage::Toast(Util::Text("E_FIELD_EVENT_CITY_NOT_ATTACK_GUILD"));
            } else if (Util::VerifyCityAttack(OID())) {
                FieldOrders::Give(order, OID());
            }
            return;
        case eWorldObjectOrder::FieldCityStation:
            if (IsUnderSiege(OID())) return FieldOrders::Give(order, OID());
            PlayerMessage::Notice("", Util::Text("E_FIELD_EVENT_CITY_NOT_RUN"));
            return;
        default:
            return;
    }
}

// Cities

void WOFViewCity::Refresh() {
    WOFViewSiege::Refresh();
    const bool isDisabled = City().CityStatus == EnumCityStatus::Disabled;
    // Kind 0 stands for no effect, so this call also covers a city that isn't Disabled any more.
    m_disabled.Show(isDisabled ? CLIENT_EFFECT_INFO::FX_FIELD_CITY_DISABLE_STATUS : 0, object());
    for (const ObjID& id : Util::GetCityTowerIds(OID())) {
        const auto tower = Field::FieldObjectContainer().GetData<FODCityTower>(id);
        const auto* const row = QdtManager::GetQDTTower<IQDTTower>(static_cast<std::int64_t>(id.KIND()));
        // A tower without a record or a table row counts as having no skill. Its entry in m_skills
        // is made on first use.
        const EnumCityTowerSkill skill = tower && row ? tower->UseSkillType : EnumCityTowerSkill::None;
        m_skills[id].Show(skill == EnumCityTowerSkill::Attack    ? row->GetFxAttack()
                          : skill == EnumCityTowerSkill::Defence ? row->GetFxDefence()
                                                                 : 0,
                          object());
    }
}
void WOFViewCity::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    WOFViewSiege::ShowPlates(plates, isOnScreen);
    const bool isFarAway = SeamlessManager::CheckHUDSet(OID()).headUp;
    plates.Keep(this, isFarAway, Plate::IconMark{});  // this plate shows the time, too
    if (!isFarAway) plates.Keep(this, isOnScreen && City().HasSiegeWar(), Plate::SiegeTime{});
}

// A player who has troops on the way to a city sees it fall.
static void LookAtRuins(const WOViewField& view) {
    const ObjID id = view.OID();
    const auto* const city = QdtManager::GetQDTCity<IQDTCity>(static_cast<std::int64_t>(id.KIND()));
    const auto* const grade = city ? COMMON_SIEGE_INFO::Instance().GetCITYGRADE(city->GetGrade()) : nullptr;
    if (!Util::IsNormalCity(id.KIND()) || !grade || !grade->DestroyFocus) return;
    // One task of the City kind is enough, and the return keeps the camera from being set again
    // for the next.
    for (const auto& march : Field::FieldTaskContainer().GetMyData()) {
        if (march->FieldTaskKind() != EnumFieldTaskKind::City) continue;
        GameCameraController::SetTargetPos(SeamlessManager::CameraFocus(id, view.MovingPlace()));
        GameCameraController::SetTargetZoom(COMMON_SIEGE_INFO::DESTROY_DIRECTION_FOCUS_ZOOM);
        return;
    }
}
void WOFViewCity::ShowFall(WOViewField& view, const DATA_BASE_INFO_FIELD_OBJECT& changed) {
    // The map holds the state before the change, while the view's record already has the new one.
    // An object that isn't in the map is left alone, and this has to come before the cast, which
    // is right only for a city. After that, only the step into Disabled counts as a fall.
    const auto before = changed.foDataPrevCity.find(view.OID());
    if (before == changed.foDataPrevCity.end()) return;
    const EnumCityStatus now = static_cast<const FODCity&>(view.Record()).CityStatus;
    if (now == before->second.status || now != EnumCityStatus::Disabled) return;
    LookAtRuins(view);
    EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_CITY_DESTROY, &view.object());
}

bool WOFViewCity::CanClick() const {
    // A siege makes the city clickable even where the base class would refuse, but its record must
    // still be in the container.
    return Field::FieldObjectContainer().Contains(OID()) && (City().IsDuringSiegeWar() || WOFViewSiege::CanClick());
}
int WOFViewCity::MenuType() const {
    // The position in the enum is the menu's number. During a siege, a player without a guild gets
    // Attack (1) even if nobody owns the city and both ids are 0. At other times a capital has
    // menus of its own: Invasion (5) if canInvade, else NotInTimeCapital (4).
    enum { None, Attack, Defend, NotInTime, NotInTimeCapital, Invasion };
    if (City().IsDuringSiegeWar()) {
        return User::GuildDBID() != 0 && City().GuildID == User::GuildDBID() ? Defend : Attack;
    }
    if (!Util::IsCapital(OID())) return NotInTime;
    const bool canInvade = !RuntimeData::IsInAwayServer() && ServerInvasionManager::Instance().GetStatus_OpenUserList();
    return canInvade ? Invasion : NotInTimeCapital;
}
void WOFViewCity::Obey(eWorldObjectOrder order) {
    // WOFViewSiege::Obey would ignore these two, so they are given directly.
    const bool isForCities = order == eWorldObjectOrder::AssignRole || order == eWorldObjectOrder::ServerInvasion;
    isForCities ? FieldOrders::Give(order, OID()) : WOFViewSiege::Obey(order);
}

// Towers

void WOFViewCityTower::Refresh() {
    WOFViewSiege::Refresh();
    // The city's view draws this tower's skill effect from the tower's record, so it has to follow
    // when that record changes.
    const ObjID city = static_cast<const FODCityTower&>(Record()).OwnerCityID;
    if (WOViewField* const view = WFieldObjContainer::FindFieldObject(city)) view->Refresh();
}
int WOFViewCityTower::MenuType() const {
    enum { None, Attack, Defend, NotInTime };
    if (!IsUnderSiege(OID())) return NotInTime;
    // Without a guild, a tower that nobody owns counts as one's own.
    return Record().GuildID == User::GuildDBID() ? Defend : Attack;
}

void WOFViewCityTower::OnGameEvent(std::string_view, const EventParam& param) {
    // The damage is passed by value, so the routine doesn't need the event after this call. Each
    // missile gets a routine of its own.
    if (const auto* const missile = param.As<FIELD_CITYTOWER_MISSILE_ATTACK>()) run(Fire(missile->Damage));
}
static Vec3 Middle(const WOViewField& view) {
    // MovingPlace is taken as the object's corner: a volume of 4 at x 10, z 20 gives 12, 22. The
    // height is 0, so a direction between two middles is level.
    const auto half = static_cast<float>(VolumeOf(view.OID()) / 2);
    const Vec3 corner = view.MovingPlace();
    return {corner.x + half, 0, corner.z + half};
}
// An effect without an animation state would never end, so it isn't played.
static Ref<EffectEntity> PlayMissile(std::int64_t kind, SceneObject& at, Quat way) {
    const auto* const row = CLIENT_EFFECT_INFO::Instance().GetTABLE(kind);
    if (!row || row->AnimStateNames.empty()) return {};
    const auto missile = EffectManager::PlayEffect(*row, &at, {.fixedRotation = way});
    if (!missile) return {};
    for (Animator* const animator : missile->object().getAll<Animator>()) animator->play(row->AnimStateNames[0]);
    return missile;
}
// Launch, hit and damage number follow one another, each after the effect before it has ended. The
// city's view may go away during a wait, so it is held as a Ref and tested again after each one.
Routine WOFViewCityTower::Fire(std::int64_t damage) {
    const Ref<WOFViewCity> city = dynamic_cast<WOFViewCity*>(
        WFieldObjContainer::FindFieldObject(static_cast<const FODCityTower&>(Record()).OwnerCityID));
    if (!city) co_return;
    const Quat way = lookRotation(Middle(*city) - Middle(*this));
    // The wait below ends when launch turns empty. If no effect could be played, it is empty from
    // the start and the hit follows at once.
    const auto launch = PlayMissile(CLIENT_EFFECT_INFO::FX_FIELD_CITY_TOWER_MISSILE_LAUNCH, Part("MissileLaunch"), way);
    while (launch) co_await nextFrame();
    // If the tower is off the screen by now, the hit and the number are left out, too.
    if (!city || !IsOnScreen()) co_return;
    SceneObject& target = city->Part("MissileHit");
    const auto hit = PlayMissile(CLIENT_EFFECT_INFO::FX_FIELD_CITY_TOWER_MISSILE_DAMAGE, target, way);
    EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_CITY_TOWER_SMOKE_DAMAGE, &target);
    while (hit) co_await nextFrame();
    WorldPlates* const plates = WorldPlates::Instance();
    if (!city || !plates || damage < 1) co_return;
    // Rounded up, so that small damage doesn't show as 0: 1 and 100 give 1, 101 gives 2, 250 gives
    // 3.
    plates->Open(city.get(), Plate::MissileHit{.position = city->Part("MissileHit").position(),
                                               .strTextKey = "COMMON_BUFF_2001_EFFECT_TEXT",
                                               .nValue = static_cast<int>((damage + 99) / 100)});  // in percent
}

}  // namespace game

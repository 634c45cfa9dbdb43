/*
 * Runs the looping scenery of the harbour and picks the event that floats above the cruise ship.
 * For the crane and the cargo ship, MakeShips() works out from the stored next begin how far the
 * current round has got and joins in there; from then on Tick() starts new rounds through
 * Begins(). OnRefresh() makes the ships on its first call, opens or closes the cruise by
 * Requirements() and hands the winner of MostImportant() to the plates. The list of events is
 * built anew whenever it is asked for.
 */
#include "world/territory/HarborCVTO.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "core/events/Hear.h"
#include "core/scene/TransformExtensionMethods.h"
#include "core/time/GameTimer.h"
#include "data/assets/MakeModel.h"
#include "data/local/CacheValue.h"
#include "data/local/LocalData.h"
#include "data/rows/IQDTEventData.h"
#include "data/tables/CLIENT_HARBOR_EVENT.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EVENT_EXCHANGE_INFO.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "engine/Timer.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "platform/shop/RouletteEvents.h"
#include "platform/shop/ShopRules.h"
#include "world/WorldPlates.h"

namespace game {

// The crane and the cargo ship go on while the player is away. Only the time at which each begins next is stored, in
// seconds of the game's timer.
static CacheValue<std::int64_t> s_craneNext(LocalScope::User, "CraneRotationSecond", 0);
static CacheValue<std::int64_t> s_shipNext(LocalScope::User, "CargoShipRotationSecond", 0);

struct Cycle {
    float length = 0, pause = 0;  // seconds
    // Rounded up because the stored times are whole seconds: a length of 12.5 and a pause of 30
    // give 43, so rounding can't cut a round short.
    std::int64_t Period() const { return static_cast<std::int64_t>(std::ceil(length + pause)); }
};
static std::int64_t NowSeconds() {
    return GameTimer::Now().count() / 1000;
}
// A round is due unless its begin lies ahead by at most one period: with a period of 43 and 10
// seconds left the answer is false. A stored 0, a time already past, or one further ahead than a
// period, as after the clock went back or the period got shorter, counts as due, so an odd value
// can't stall the scenery.
static bool Begins(CacheValue<std::int64_t>& next, const Cycle& cycle) {  // if so, also sets when it begins next
    const std::int64_t left = next - NowSeconds();
    if (left > 0 && left <= cycle.Period()) return false;
    next = NowSeconds() + cycle.Period();
    return true;
}
// Undoes the sum made in Begins(): with a period of 43 and the next begin 33 seconds away, the
// round began 10 seconds ago. The result passes the period when a begin was missed and is negative
// when the stored time is too far ahead, so callers must test both ends.
static float SecondsSinceBegin(std::int64_t next, const Cycle& cycle) {
    return static_cast<float>(cycle.Period() - (next - NowSeconds()));
}

// Its events

struct ShipEvent {
    std::uint64_t kind = 0;
    std::int64_t priority = 0;  // the lower, the more important
    int rewards = 0;            // how many wait to be taken
    bool isExchange = false;    // its rewards aren't counted
};

static void AddRoulette(std::vector<ShipEvent>& events) {
    const std::int64_t kind = CLIENT_HARBOR_EVENT::ROULETTE_EVENT_KIND;
    const auto* const row = CLIENT_HARBOR_EVENT::Instance().GetEVENTINFO(kind);
    if (!row || Util::GetFirstRouletteEventID().IsEmpty()) return;
    // A free spin counts as one more reward: two bonus rewards and a free spin make 3.
    const int rewards = Util::GetRouletteBonusRewardCount() + (Util::IsExistRouletteFreeSpin() ? 1 : 0);
    events.push_back({static_cast<std::uint64_t>(kind), row->Priority, rewards});
}
static void AddEvents(std::vector<ShipEvent>& events, EnumEvent_UIType type) {
    const EnumEventCategory category = MissionEventManager::Event_UIType_To_EventCategory(type);
    if (!MissionEventManager::isHarborEventType(category)) return;
    const bool isCollect = MissionEventManager::isCollectEvent(category);
    for (const ObjID& id : User::MissionScheduleContainer().Get_ServerScheduleGroupEvent(category)) {
        const auto* const row = MissionEventManager::Get_EventClientQDT(id);
        // Schedules that share a kind give one entry: the first stays and later ones are skipped,
        // even if an earlier call added it. An event without a client row is left out.
        if (!row || std::ranges::find(events, id.KIND(), &ShipEvent::kind) != events.end()) continue;
        const int rewards = isCollect ? MissionEventManager::CheckCollectEventNewMark(id)
                                      : MissionEventManager::Get_EventRewardCount(id);
        const auto kind = static_cast<std::int64_t>(id.KIND());
        const bool isExchange = COMMON_EVENT_EXCHANGE_INFO::Instance().GetTABLE(kind) != nullptr;
        events.push_back({id.KIND(), row->GetSortPriority(), rewards, isExchange});
    }
}
static std::vector<ShipEvent> Events() {
    std::vector<ShipEvent> events;
    AddEvents(events, EnumEvent_UIType::Event_ChallengePass);
    AddEvents(events, EnumEvent_UIType::Event_ExChange);
    AddRoulette(events);
    AddEvents(events, EnumEvent_UIType::Event_Collect);
    return events;
}
static std::optional<ShipEvent> MostImportant() {
    if (Util::BlockWasforInvasion(Util::WASBlockType::HARBOREVENT)) return {};
    const std::vector<ShipEvent> events = Events();
    // false sorts before true, so an event with rewards beats one without, whatever their
    // priorities: 0 rewards at priority 1 loses to 2 rewards at priority 5. Among equals, the one
    // that Events() lists first wins.
    const auto first = std::ranges::min_element(
        events, {}, [](const ShipEvent& event) { return std::pair(event.rewards == 0, event.priority); });
    return first == events.end() ? std::nullopt : std::optional(*first);
}

// The level has to exceed the constant: were that 7, level 8 would pass, while level 7 would need
// the finished mission.
bool HarborCVTO::Requirements() {
    const auto mission = static_cast<std::uint64_t>(COMMON_CONST_INFO::CONST_HARBOR_EVENT_REQUIREMENT_MISSION);
    return User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HEAD_QUARTER) >
               COMMON_CONST_INFO::CONST_HARBOR_EVENT_REQUIREMENT_LEVEL ||
           User::MissionContainer().IsFinished(mission);
}
// Looks at the roulette and the challenge pass only; collect and exchange events have no say here.
// Requirements() isn't tested either, so a caller that depends on it has to ask separately.
bool HarborCVTO::HarborEventRemainReward() {
    std::vector<ShipEvent> events;
    AddEvents(events, EnumEvent_UIType::Event_ChallengePass);
    return Util::IsExistRouletteFreeSpin() || Util::IsExistRouletteBonusReward() ||
           std::ranges::any_of(events, [](const ShipEvent& event) { return event.rewards > 0; });
}

// Ships and crane

ObjID HarborCVTO::OID() const {
    return BuildingContainer::IDOf(eBuildingKind::HARBOR);
}
void HarborCVTO::awake() {
    WOViewTerritory::awake();
    for (const char* const old : {"ShipMoveTime", "ShipState", "TerritoryEmotionElectronicDisplay"}) {
        LocalData::DeleteKey(old);  // older clients kept them
    }
    namespace ID = GameEvent::ID;
    Hear(this, &WOViewTerritory::Refresh,
         {ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_NEWMARK,
          ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_MISSION});
    Hear(this, &HarborCVTO::OnStage, {ID::GAMESTAGE_CHANGED});
    HearAtOnce(this, &WOViewTerritory::Refresh,
               {ID::UI_ROULETTE_PURCHASE_NOTICE, ID::UI_PAYMENT_COMPLETE, ID::SHOP_CATALOGUE_CHANGED,
                ID::STAGE_EXIT_GUILDALLIANCE, ID::STAGE_EXIT_EARTH});
}

void HarborCVTO::OnStage() {
    MissionGuideManager::StageChangeCheck();
    Refresh();
}

static Cycle CraneCycle(const Animator& crane) {
    return {crane.clipLength("idle_2"), COMMON_TERRITORY_EMOTION::CRANE_ROTATION_TIME};
}
static Cycle CargoCycle(const Cutscene& ship) {
    return {ship.length, COMMON_TERRITORY_EMOTION::CARGOSHIP_ROTATION_TIME};
}

void HarborCVTO::OnRefresh() {
    // The flag is set before the call, so the ships are made and the timer in MakeShips() is
    // registered once, however often the harbour is refreshed.
    if (!std::exchange(m_hasShips, true)) MakeShips();
    const bool isOpen = Requirements();
    // Acts only on a change, so that further refreshes don't disturb a cruise that is already
    // playing.
    if (m_cruise && isOpen != m_cruise->object().activeSelf()) {
        m_cruise->object().setActive(isOpen);
        isOpen ? m_cruise->play() : m_cruise->stop();
    }
    SceneObject* const ship = ShipOfEvents();
    if (!ship) return;
    const auto event = isOpen ? MostImportant() : std::nullopt;
    PuppetView& puppet = PuppetView::At(*ship, ObjID(EnumCategory::Puppet, event ? event->kind : 0));
    if (WorldPlates* const plates = WorldPlates::Instance()) {
        Plate::PuppetNotice shown{
            .hudtype = Plate::PuppetNotice::HUDType::HarborEvent, .hudSize = 1.3f, .OwnerObecjt = object()};
        if (event) {
            shown.productKind = event->kind;
            shown.newCount = event->rewards;
            shown.isNoCount = event->isExchange;
        }
        plates->Keep(&puppet, event.has_value(), shown);
    }
    SceneObject* const top = FindChildRecursive(&m_cruise->object(), "fx_dm");
    if (top && event && event->rewards > 0) m_firecracker.Show(CLIENT_EFFECT_INFO::FX_TERRITORY_SHIP_STAY, *top);
}
SceneObject* HarborCVTO::ShipOfEvents() const {
    constexpr std::string_view kName = "territory_prop_cruise_01";
    SceneObject* const scene = m_cruise ? &m_cruise->object() : nullptr;
    SceneObject* const ship = scene ? FindChildRecursive(scene, kName) : nullptr;
    if (ship || !scene) return ship;
    // Made under the very name that is searched for above, so the next refresh finds it instead of
    // making another.
    SceneObject& made = scene->findOrMake(kName);  // the scene has no template
    made.setPosition(object().position());
    return &made;
}

// The scene of a ship; null when the table names none.
static Cutscene* MakeShip(int kind, SceneObject& place) {
    const auto* const row = COMMON_TERRITORY_EMOTION::Instance().GetSHIPTRAFFIC(kind);
    if (!row || row->TrafficLineAsset.find("cutscene") == std::string_view::npos) return nullptr;
    return &MakeModel(GamePath::eAssetType::CUTSCENE, row->TrafficLineAsset, place).getOrAdd<Cutscene>();
}
void HarborCVTO::MakeShips() {
    constexpr int kCruise = 1, kCargo = 2;
    SceneObject& base = object().parent() ? *object().parent() : object();
    m_cruise = Ref<Cutscene>(MakeShip(kCruise, base));
    if (m_cruise) m_cruise->object().setActive(false);
    m_cargo = Ref<Cutscene>(MakeShip(kCargo, base));

    const Cycle crane = CraneCycle(*CraneAnimator);
    // With a swing of 8 seconds and a pause of 20, a next begin 23 seconds away means that 5 have
    // passed, and idle_2 joins in at second 5. When it is 10 seconds away, 18 have passed, so the
    // crane rests in idle_3.
    const float swung = SecondsSinceBegin(s_craneNext, crane);
    const bool isSwinging = swung >= 0 && swung < crane.length;
    CraneAnimator->playInFixedTime(isSwinging ? "idle_2" : "idle_3", 0, isSwinging ? swung : 0);
    if (m_cargo) {
        const float sailed = SecondsSinceBegin(s_shipNext, CargoCycle(*m_cargo));
        if (Requirements() && sailed >= 0 && sailed < m_cargo->length) m_cargo->play({}, sailed);
        PlaceCargoCrane(sailed);
    }
    // Comes last, since Begins() overwrites the stored times that the lines above read.
    every(1, {this, &HarborCVTO::Tick});
}
void HarborCVTO::Tick() {
    // Begins() stands first, so the rounds are counted on even while Requirements() fails; the
    // crane just doesn't swing then. The same holds for the cargo ship below.
    if (Begins(s_craneNext, CraneCycle(*CraneAnimator)) && Requirements()) {
        CraneAnimator->play("idle_2");
    }
    if (m_cargo && Begins(s_shipNext, CargoCycle(*m_cargo)) && Requirements()) m_cargo->play();
}
// A second crane unloads the cargo ship while it lies at the quay, during the second clip of the ship's scene.
void HarborCVTO::PlaceCargoCrane(float sinceDeparture) const {
    SceneObject* const crane = FindChildRecursive(&m_cargo->object(), "root_02");
    Animator* const animator = crane ? GetComponentRecursive<Animator>(*crane) : nullptr;
    const SceneObject* const track = FindChildRecursive(&m_cargo->object(), "Story Animator Track");
    const auto clips = track ? track->getAll<Clip>(true) : std::vector<Clip*>();
    if (!animator || clips.size() < 2) return;
    // Counted from the start of the second clip: with clips of 20 and 30 seconds, 25 seconds after
    // departure gives 5. Before that clip (10 gives -10) and after it (60 gives 40) the animation
    // is put at 30, the clip's full length.
    const float unloaded = sinceDeparture - clips[0]->length, all = clips[1]->length;
    animator->playInFixedTime("idle_1", 0, unloaded >= 0 && unloaded < all ? unloaded : all);
}

static const Named<HarborCVTO> s_named;

}  // namespace game

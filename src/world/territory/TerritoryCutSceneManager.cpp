/*
 * Plays gift deliveries, which are removed when they end, and a looping scene of trucks in the
 * base. The static calls reach the manager through s_ofBase. OnRefresh works out how many trucks
 * are wanted and rebuilds their scenes only when that number changes. MakeTrucks fills m_drivers
 * in the order of the places in the scene, so the index in a scene message finds its truck, and
 * OnMessage then starts the talking, the loading and the soldiers.
 */
#include "world/territory/TerritoryCutSceneManager.h"

#include <algorithm>

#include "core/events/Hear.h"
#include "core/events/Raise.h"
#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_STATIC_TERRITORY_CUTSCENE_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Animator.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/missions/TutorialContainer.h"
#include "world/effects/EffectManager.h"
#include "world/graphics/GraphicSetting.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/territory/EmptyTerritoryCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {
using Facts = CLIENT_STATIC_TERRITORY_CUTSCENE_INFO;
using GamePath::eAssetType;

struct Cargo {
    eBuildingKind target;
    const char* asset;
    std::int64_t effect;
};
// The order counts: MakeTrucks gives a truck one load model per entry, and PickUp uses the
// position in this table as the index into them.
static constexpr Cargo kCargo[] = {
    {eBuildingKind::FARM, "territory_prop_resource_foodworks", 10131},
    {eBuildingKind::IRONWORKS, "territory_prop_resource_dollarworks", 10133},
    {eBuildingKind::BANK, "territory_prop_resource_ironworks", 10132},
};

static Ref<TerritoryCutSceneManager> s_ofBase;
static TerritoryCutSceneManager* Find() {  // called in every frame, so it doesn't search
    // An inactive manager counts as none, so the static calls then do nothing.
    return s_ofBase && s_ofBase->object().active() ? s_ofBase.get() : nullptr;
}
void TerritoryCutSceneManager::Play(TerritoryScene scene) {
    // A gift that comes during the machine gun view is dropped and not kept for later.
    if (auto* const manager = Find(); manager && !MachineGunViewManager::IsOpened()) manager->Bring(scene);
}
bool TerritoryCutSceneManager::IsPlaying(TerritoryScene scene) {
    const auto* const manager = Find();
    return manager && manager->m_gifts[static_cast<int>(scene)];
}
void TerritoryCutSceneManager::RefreshTrucks() {
    if (auto* const manager = Find()) manager->Refresh();
}

static Cutscene& MakeScene(std::string_view asset, SceneObject& place) {
    SceneObject& scene = MakeModel(eAssetType::CUTSCENE, asset, place);
    return scene.getOrAdd<Cutscene>();
}

// Gifts

void TerritoryCutSceneManager::Bring(TerritoryScene scene) {
    constexpr const char* kAssets[] = {"cutscene_territory_present", "cutscene_territory_guildgift_airdrop_01"};
    Ref<Cutscene>& playing = m_gifts[static_cast<int>(scene)];
    // While a gift of this sort is under way, another one is dropped.
    if (playing) return;
    playing = MakeScene(kAssets[static_cast<int>(scene)], object());
    if (scene == TerritoryScene::GuildGiftTruck) {
        const char* truck = "guild_present_truck_on";  // the first has its lights on
        for (SceneObject* const place : FindContainNameChildRecursive(&playing->object(), "root_")) {
            MakeModel(eAssetType::UNIT_TERRITORY, std::exchange(truck, "guild_present_truck_off"), *place);
        }
    }
    // Told when the scene says so and once more at its end, so listeners hear of the gift even if
    // the scene sends no such message.
    const auto tellArrival = [] { Raise(GameEvent::ID::CUTSCENE_REFRESH_GUILD_GFITS); };
    playing->onMessage.add([tellArrival](std::string_view key, int) {
        if (key == "ArrivedGift") tellArrival();
    });
    // The reference is to an element of the member m_gifts and not to a local variable, so it can
    // still be used when the scene ends.
    playing->play({*this, [&playing, tellArrival] {
                       // Destroyed before the news goes out, so that listeners find the scene
                       // already gone.
                       destroyNow(playing->object());
                       tellArrival();
                   }});
}

// Trucks

static std::size_t CountWantedTrucks() {
    int buildings = 0;
    for (const Cargo& cargo : kCargo) {
        buildings += static_cast<int>(User::BuildingContainer().FindBuildingObjList(cargo.target).size());
    }
    if (buildings == 0) return 0;
    // If the two limits were 2 and 5, then 2 buildings would give one truck, 5 would give three,
    // and 6 would give SIZE_MAX. MakeTrucks compares place numbers with it, so that means a truck
    // for every place.
    return buildings <= Facts::RESOURCE_COUNT_1 ? 1 : buildings <= Facts::RESOURCE_COUNT_3 ? 3 : SIZE_MAX;
}

void TerritoryCutSceneManager::awake() {
    WOViewTerritory::awake();
    s_ofBase = *this;
    namespace ID = GameEvent::ID;
    Hear(this, &WOViewTerritory::Refresh, {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_TUTORIAL});
    HearAtOnce(this, &WOViewTerritory::Refresh, {ID::UI_MACHINEGUN_OPEN_STATE});
}
void TerritoryCutSceneManager::OnRefresh() {
    // If one of these conditions fails, the wanted number is 0, and trucks already driving are
    // removed.
    const bool drive = GraphicSetting::customQualitySetting != GraphicSetting::Custom_QualitySetting::LOW &&
                       User::TutorialContainer().IsCompleted(COMMON_MACHINEGUNMODE::TUTORIAL_END_KIND) &&
                       !MachineGunViewManager::IsOpened();
    const std::size_t wanted = drive ? CountWantedTrucks() : 0;
    if (std::exchange(m_wanted, wanted) == wanted) return;  // trucks under way drive on
    RemoveTrucks();
    if (wanted > 0) MakeTrucks();
}
void TerritoryCutSceneManager::RemoveTrucks() {
    // The routines stop before the list is cleared, because Talk reaches into it after its wait.
    for (Truck& truck : m_drivers) truck.talk.stop();
    m_drivers.clear();
    if (m_trucks) destroy(m_trucks->object());
    if (m_soldiers) destroy(m_soldiers->object());
}
void TerritoryCutSceneManager::MakeTrucks() {
    constexpr std::size_t kWithoutTruck = 4;  // this place has its own truck in the scene
    m_soldiers = MakeScene("cutscene_territory_movement_truck_soldier", object());
    m_trucks = MakeScene("cutscene_territory_movement_truck_1", object());
    const auto places = FindContainNameChildRecursive(&m_trucks->object(), "root_");
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->setActive(i < m_wanted);
        Truck truck;
        if (i < m_wanted && i != kWithoutTruck) {
            truck.model = MakeModel(eAssetType::UNIT_TERRITORY, "guild_present_truck_off", *places[i]);
            for (const Cargo& cargo : kCargo) {
                truck.cargo.emplace_back(MakeModel(eAssetType::UNIT_TERRITORY, cargo.asset, *truck.model));
            }
        }
        // Added even without a model, so that the entry's index stays the same as the number of
        // its place. OnMessage passes over such entries.
        m_drivers.push_back(std::move(truck));
    }
    // Targets and listener are in place before the scene plays, so that its first message already
    // finds them.
    ChooseTargets();
    m_trucks->onMessage.add({this, &TerritoryCutSceneManager::OnMessage});
    m_trucks->loop = true;
    m_trucks->play();
}
void TerritoryCutSceneManager::ChooseTargets() {
    for (Truck& truck : m_drivers) {
        for (const auto& cargo : truck.cargo) cargo->setActive(false);
        truck.target = kCargo[RandomBelow(std::size(kCargo))].target;
    }
}

void TerritoryCutSceneManager::OnMessage(std::string_view key, int index) {
    // When the first truck sets off, the loads of all trucks vanish and each gets a new target.
    // This stands before the check below, so it works even if the first place has no truck model.
    if (key == "StartMoveTruck" && index == 0) ChooseTargets();
    const auto number = static_cast<std::size_t>(index);
    // The index comes from the scene and may be negative, beyond the list or that of a place
    // without a model.
    if (index < 0 || number >= m_drivers.size() || !m_drivers[number].model) return;
    Truck& truck = m_drivers[number];
    // A truck that is already talking doesn't get a second routine.
    if (key == "StartMoveTruck" && !truck.talk) {
        truck.talk = run(Talk(number));
    } else if (key == "EndTalkEvent") {
        truck.talk.stop();
    } else if (key == "GetResource") {
        PickUp(truck);
    } else if (key == "LoadResource") {
        for (const auto& cargo : truck.cargo) {
            // Of the loads on a truck, only one that PickUp has made visible plays.
            Animator* const animator = cargo->active() ? GetComponentRecursive<Animator>(*cargo) : nullptr;
            if (animator) animator->play("load");
        }
    } else if (key == "EnterTruck" || key == "ExitTruck") {
        ShowSoldiers(key == "EnterTruck");
    }
}
void TerritoryCutSceneManager::ShowSoldiers(bool getIn) {
    const auto places = FindContainNameChildRecursive(&m_soldiers->object(), "root_");
    if (places.size() < 4) return;
    // The first two places are for getting in and the next two for getting out. With getIn false,
    // place 2 gives false == false and is shown, while place 0 is hidden.
    for (std::size_t i = 0; i < 4; ++i) places[i]->setActive((i < 2) == getIn);
    m_soldiers->play();
}

// Loads the truck, but only where it has stopped near a building of its target kind.
void TerritoryCutSceneManager::PickUp(Truck& truck) {
    constexpr float kNear = 20;
    const auto isThere = [&](const WOViewTerritory* view) {
        const auto* const plot = dynamic_cast<const EmptyTerritoryCVTO*>(view);
        // Other views and plots without a building end up as null here and don't count.
        const auto building = plot ? User::BuildingContainer().FindBuilding(plot->Position) : nullptr;
        return building && building->BuildingKind() == truck.target &&
               length(plot->object().position() - truck.model->position()) <= kNear;
    };
    if (std::ranges::none_of(WTerritoryObjContainer::All(), isThere)) return;
    // The search can't miss, since ChooseTargets takes each target from this table. For BANK it
    // gives index 2, the third load of the truck.
    const auto* const cargo = std::ranges::find(kCargo, truck.target, &Cargo::target);
    SceneObject& load = *truck.cargo[static_cast<std::size_t>(cargo - kCargo)];
    load.setActive(true);
    if (Animator* const animator = GetComponentRecursive<Animator>(load)) animator->play("idle");
    if (truck.model->active()) EffectManager::PlayEffect(cargo->effect, truck.model);
}

// What the drivers say

Routine TerritoryCutSceneManager::Talk(std::size_t number) {
    // Doesn't end by itself: OnMessage stops it at EndTalkEvent, and RemoveTrucks stops it before
    // the truck goes.
    for (;;) {
        co_await seconds(Facts::SCRIPT_CREATE_COOL_TIME);
        // Half of the time the driver says nothing and waits another round.
        if (RandomBelow(2) == 0) continue;
        Truck& truck = m_drivers[number];
        truck.line.Say(*truck.model, ObjID(EnumCategory::Puppet, 2, number), NextLine(), Facts::SCRIPT_ACTIVE_TIME);
        // Waits out the line and a pause, then the loop adds its own wait. With 5 seconds of line,
        // 3 of pause and 10 at the top, the next chance comes after 18.
        co_await seconds(Facts::SCRIPT_ACTIVE_TIME + Facts::SCRIPT_COOL_TIME);
    }
}
std::string TerritoryCutSceneManager::NextLine() {
    // All drivers draw from one shuffled stack, so a line comes again only after the others have
    // been used. It is refilled when it runs out.
    if (m_lines.empty()) {
        for (const auto& row : Facts::Instance().GetTRUCK()) m_lines.emplace_back(row.Textkey);
        Shuffle(m_lines);
    }
    // Still empty if the table has no rows. PuppetLine says nothing for an empty text.
    if (m_lines.empty()) return {};
    const std::string key = std::move(m_lines.back());
    m_lines.pop_back();
    return Util::Text(key);
}

static const Named<TerritoryCutSceneManager> s_named;

}  // namespace game

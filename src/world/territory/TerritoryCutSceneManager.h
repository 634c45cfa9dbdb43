// The small scenes that enliven the home base: trucks between farm, ironworks and bank, soldiers who get in and out,
// and gifts of the guild that arrive.
//     TerritoryCutSceneManager::Play(TerritoryScene::GuildGiftTruck);
#pragma once
#include "engine/Cutscene.h"
#include "engine/Timer.h"
#include "world/territory/PuppetLine.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

enum class TerritoryScene { GuildGiftTruck, GuildGiftAirdrop };

class TerritoryCutSceneManager final : public WOViewTerritory {
public:
    // Nothing without a base, or while it plays.
    static void Play(TerritoryScene scene);
    static bool IsPlaying(TerritoryScene scene);
    static void RefreshTrucks();  // they drive unless the phone is slow or the machine gun is manned

    ObjID OID() const override { return {}; }
    void awake() override;

protected:
    void OnRefresh() override;

private:
    struct Truck {
        Ref<SceneObject> model;
        eBuildingKind target{};
        std::vector<Ref<SceneObject>> cargo;  // as the kinds of targets
        PuppetLine line;
        RoutineHandle talk;
    };
    void Bring(TerritoryScene scene);
    void MakeTrucks();
    void RemoveTrucks();
    void OnMessage(std::string_view key, int truck);
    void ChooseTargets();
    void PickUp(Truck& truck);
    void ShowSoldiers(bool getIn);
    Routine Talk(std::size_t truck);
    std::string NextLine();

    Ref<Cutscene> m_gifts[2], m_trucks, m_soldiers;
    std::vector<Truck> m_drivers;
    std::vector<std::string> m_lines;  // not yet said
    std::size_t m_wanted = 0;          // trucks
};

}  // namespace game

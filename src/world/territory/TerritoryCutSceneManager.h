// Plays the small scenes of the home base: trucks between farms, ironworks and banks, soldiers who get in and out, and
// gifts that arrive from the guild.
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
    // Does nothing without a base, or while the scene is already playing.
    static void Play(TerritoryScene scene);
    static bool IsPlaying(TerritoryScene scene);
    // Trucks drive between resource buildings once the machine gun's tutorial is complete, but not while the gun is
    // manned or graphics are set to low.
    static void RefreshTrucks();

    ObjID OID() const override { return {}; }
    void awake() override;

protected:
    void OnRefresh() override;

private:
    struct Truck {
        Ref<SceneObject> model;
        eBuildingKind target{};
        std::vector<Ref<SceneObject>> cargo;  // in the order of kCargo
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
    std::vector<std::string> m_lines;  // lines that no driver has said yet
    std::size_t m_wanted = 0;          // how many trucks drive
};

}  // namespace game

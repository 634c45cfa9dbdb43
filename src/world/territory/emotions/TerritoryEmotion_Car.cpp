// Cars that drive through the home base: some all the time, others in turns.
#include <algorithm>

#include "core/events/Hear.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/missions/SniperModeContainer.h"
#include "model/player/Requirements.h"
#include "world/territory/TerritoryCutSceneManager.h"
#include "world/territory/emotions/EmotionScene.h"

namespace game {

// Each rotation of the table has a list of cars. If it is sequential, one routine sends them out
// one after another; otherwise they all drive at once in endless loops. Several rotations run side
// by side and share m_calls, so one event ends the pauses of them all.
class TerritoryEmotion_Car final : public WOViewTerritory {
    using Car = COMMON_TERRITORY_EMOTION::tagCARTABLE;

public:
    ObjID OID() const override { return {}; }
    void awake() override {
        WOViewTerritory::awake();
        Hear(this, &TerritoryEmotion_Car::EndPauses,
             {GameEvent::ID::DATA_BASE_INFO_SNIPERMODE, GameEvent::ID::DATA_BASE_INFO_EMOTION_CAR_REFRESH});
    }

protected:
    void OnRefresh() override {
        // The routines are stopped before the scenes go, or they would take a destroyed scene for
        // a finished drive and send the next car.
        stopRoutines();
        DestroyChildrenAll(object());
        for (const auto& rotation : COMMON_TERRITORY_EMOTION::Instance().GetCARROTATION()) {
            std::vector<const Car*> cars;
            for (const std::uint16_t kind : rotation.PlayList) {
                const Car* const car = COMMON_TERRITORY_EMOTION::Instance().GetCARTABLE(kind);
                const bool isLoaded = car && !car->AssetName.empty() && Util::VerifyRequirements(car->Requirement);
                if (isLoaded) cars.push_back(car);
            }
            // TakeTurns() needs at least one car, as it divides by their number. It gets its own
            // copy of the list, which it reorders and which outlives this loop.
            if (rotation.Sequential && !cars.empty()) run(TakeTurns(cars));
            for (const Car* const car : cars) {
                // CanDrive() is not asked here: it counts for cars that take turns.
                if (!rotation.Sequential) Drive(*car).loop = true;
            }
        }
    }

private:
    void EndPauses() { ++m_calls; }
    Routine Pause(double length) {
        const double end = frame().time + length;
        // The count is taken when the pause begins. If it is 3 then, the next event makes it 4 and
        // the pause ends early, while earlier events have no effect.
        co_await until([this, end, calls = m_calls] { return frame().time >= end || m_calls != calls; });
    }
    Cutscene& Drive(const Car& car) {
        Cutscene& scene = MakeEmotionScene(car.AssetName, object());
        scene.speed = car.PlaySpeed;
        scene.play();
        return scene;
    }
    static bool CanDrive(const Car& car) {
        // Sniper targets hold back a car unless its row ignores them, and so does the gift truck's
        // scene. Both conditions must let it pass.
        if (!car.IgnoreTerrorist && !User::SniperModeContainer().GetAllTargets().empty()) return false;
        return car.IgnorePresentTruck || !TerritoryCutSceneManager::IsPlaying(TerritoryScene::GuildGiftTruck);
    }
    // Cars that can't drive now are skipped. From the second round on, the car in the first row of the table begins.
    Routine TakeTurns(std::vector<const Car*> cars) {
        for (std::size_t turn = 0;; ++turn) {
            // Happens once, after the first round. KINDs 3, 1, 2 drive in that order first; then 1
            // moves to the front and the rounds go 1, 3, 2.
            if (turn == cars.size()) {
                const auto first = std::ranges::min_element(cars, {}, &Car::KIND);
                std::rotate(cars.begin(), first, first + 1);
            }
            const Car& car = *cars[turn % cars.size()];
            if (CanDrive(car)) {
                const Ref<Cutscene> scene = Drive(car);
                // A scene that was destroyed from elsewhere also ends the wait.
                co_await until([scene] { return !scene || !scene->isPlaying(); });
                if (scene) destroy(scene->object());
                co_await Pause(car.DelayTime);
            } else if (turn % cars.size() == 0) {
                co_await Pause(1);
            }
        }
    }

    int m_calls = 0;  // each one ends a pause, as the next car may be able to drive
};

static const Named<TerritoryEmotion_Car> s_named;

}  // namespace game

/*
 * Keeps a helicopter standing at the helipad for as long as guild support waits to be received. A
 * refresh starts the routine Fly, which builds the model, waits until nothing is left to receive
 * and then lets it fly off. An arrival differs from a plain refresh by a flag that OnArrival sets
 * and Fly consumes. The notice above the pad goes by the same test as the flight.
 */
#include "core/Windows.h"
#include "core/events/Hear.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "engine/Named.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

static bool IsSupportWaiting() {
    return MyGuild::GuildSupportAssetContainer().HasToReceive();
}

// The helipad: what the guild sends stands there in a helicopter until the player has taken it.
class ChinookCVTO final : public BuildingCVTO {
public:
    Bound<SceneObject> go_fxRoot{"go_fxRoot"};

    void awake() override {
        BuildingCVTO::awake();
        namespace ID = GameEvent::ID;
        Hear(this, &BuildingCVTO::Refresh,
             {ID::DATA_BASE_INFO_GUILD_SUPPORT_ASSET, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
        HearAtOnce(this, &ChinookCVTO::OnArrival, {ID::ARRIVE_GUILD_SUPPORT_ASSET});
    }
    void OnClick() override { Windows::Open("GUI_GuildSupplyPopup"); }

protected:
    bool IsOwned() const override { return false; }
    void AddNotice(HUDNoticeInfo& notice) const override {
        if (IsSupportWaiting()) notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::RecieveGuildSupportAsset});
    }
    void OnRefresh() override {
        BuildingCVTO::OnRefresh();
        // A flight under way is left alone, so repeated refreshes don't put a second helicopter on
        // the pad.
        if (!m_flight) m_flight = run(Fly());
    }

private:
    void OnArrival() {
        // Set before Refresh, because the flight started from there reads it.
        m_isArriving = true;
        Refresh();
    }
    Routine Fly() {
        // Tested again after the departure, so support that came in meanwhile gets a new
        // helicopter.
        while (IsSupportWaiting()) {
            SceneObject& chinook = MakeModel(GamePath::eAssetType::EFFECT, "fx_territory_chinook_support", *go_fxRoot);
            const Ref<Animator> machine = chinook.getOrAdd<Animator>();
            Animator* const crates = GetComponentRecursive<Animator>(&chinook, "box");
            if (crates) crates->play("move_support");
            // The exchange clears the flag, so an arrival is flown in once. Support that was
            // already waiting starts with the idle state.
            if (std::exchange(m_isArriving, false)) co_await Play(machine, "fx_territory_chinook_support_in");
            machine->play("fx_territory_chinook_support_idle");
            RefreshNotice(true);
            co_await until([] { return !IsSupportWaiting(); });
            if (crates) crates->play("move");
            co_await Play(machine, "fx_territory_chinook_support_out");
            destroy(machine->object());
            RefreshNotice(true);
        }
    }

    RoutineHandle m_flight;
    bool m_isArriving = false;
};

static const Named<ChinookCVTO> s_named;

}  // namespace game

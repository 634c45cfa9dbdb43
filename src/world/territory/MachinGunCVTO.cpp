/*
 * Leads from the machine gun's building to its mode and shows on a plate how the mode stands.
 * Mode() looks the data up by the building's level and serves both the tap and the notice. A tap
 * plays the glow first and opens the window only after the tutorial; a refresh passes the answer
 * of MonsterNotice() to the plates and is repeated when the mode, the heroes or the timed tasks
 * change.
 */
#include "core/PlayerMessage.h"
#include "core/Windows.h"
#include "core/events/Hear.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingObj.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/sound/SoundManager.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

static constexpr std::int64_t kDefender = 9;  // a player with this hero is told that the mode is waiting

// The entrance to the machine gun's mode, with the monster that waits there.
class MachinGunCVTO final : public BuildingCVTO {
public:
    static void describe(Class<MachinGunCVTO>& c) {
        c.base<IWorldObjUI>();
        // Makes the method reachable by this string, so senders that use the name depend on it
        // staying the same.
        c.message<&MachinGunCVTO::SetFocus>("SetFocus");
    }
    Bound<SceneObject> DM_FX_Root{"DM_FX_Root"};

    void awake() override {
        BuildingCVTO::awake();
        namespace ID = GameEvent::ID;
        Hear(this, &BuildingCVTO::Refresh,
             {ID::DATA_BASE_INFO_NANOMODE, ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_USER_TIMEDTASK});
    }
    void SetFocus() { GameCameraController::SetTargetPos(DM_FX_Root->position(), {.seconds = 1}); }
    void OnClick() override {
        if (RuntimeData::IsInAwayServer()) {
            PlayerMessage::Toast(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
            return;
        }
        // Without a building, or without data for its level, a tap does nothing at all, not even
        // the glow.
        if (!Mode()) return;
        Glow();
        // Until the tutorial is completed, a tap ends with the glow and no window opens.
        const bool isLearned = User::TutorialContainer().IsCompleted(COMMON_MACHINEGUNMODE::TUTORIAL_END_KIND);
        if (isLearned) Windows::Open("GUI_NanoInfoPopup");
    }

protected:
    void OnRefresh() override {
        BuildingCVTO::OnRefresh();
        WorldPlates* const plates = WorldPlates::Instance();
        if (!plates) return;
        const HUDType type = MonsterNotice();
        PuppetView& monster = PuppetView::At(*DM_FX_Root, PuppetView::IDOf(buildingKind));
        // Called for None as well, with false, so that a notice from an earlier refresh doesn't
        // stay.
        plates->Keep(&monster, type != HUDType::None,
                     Plate::PuppetNotice{.hudtype = type, .hudSize = 2, .OwnerObecjt = object()});
    }

private:
    using HUDType = Plate::PuppetNotice::HUDType;

    Ptr<const MachineGunModeObj> Mode() const {
        const auto gun = Building();
        return gun ? User::MachineGunModeContainer().GetData(gun->BuildingLevel) : nullptr;
    }
    // A matching timed task decides first, whether or not the player has the defender. Otherwise
    // both the defender and the mode's data are needed, and the mode's State picks between the two
    // icons. A task whose end lies before its begin is passed over.
    HUDType MonsterNotice() const {
        const auto task = User::UserTimedTaskManager().First(User::ObjID(), [](const UserTimedTaskObj& each) {
            return each.Acceleration == EnumAcceleration::AchieveHero && each.EndTime >= each.BeginTime;
        });
        if (task) return HUDType::NanoModeActiveICon;
        const auto mode = User::HeroContainer().FindHeroByKind(kDefender) ? Mode() : nullptr;
        if (!mode) return HUDType::None;
        return mode->State ? HUDType::NanoModeActiveICon : HUDType::NanoDefenceMode;
    }
    void Glow() {
        // While m_glow still refers to an effect, more taps don't stack a second one. Owning the
        // buff hero leaves out the glow, the camera move and the sound together.
        if (m_glow || User::HeroContainer().FindHeroByKind(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO)) return;
        m_glow =
            EffectManager::PlayEffect("fx_territory_nanomonster_eyeglow", DM_FX_Root, {.attach = true, .lifeTime = 5});
        SetFocus();
        SoundManager::Play_SFX("sfx_direct_implication_zombie");
    }
    Ref<EffectEntity> m_glow;
};

static const Named<MachinGunCVTO> s_named;

}  // namespace game

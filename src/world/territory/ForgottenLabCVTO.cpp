/*
 * Shows the laboratory's gate as open or closed by the state of its district, and keeps its
 * functions from being used on another server. The gate is set on waking and again when the
 * territory is entered, while PlayFXLabOpen animates the opening itself. Taps, orders and notices
 * each check the server on their own.
 */
#include "world/territory/ForgottenLabCVTO.h"

#include "core/PlayerMessage.h"
#include "core/events/Hear.h"
#include "data/shown/LocalizedText.h"
#include "engine/Animator.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/ForgottenLabRules.h"
#include "net/RuntimeData.h"

namespace game {

static constexpr std::uint64_t kDistrict = 4;
static constexpr std::int64_t kGateEffect = 11302;

void ForgottenLabCVTO::awake() {
    BuildingCVTO::awake();
    ShowGate();
    // The first base is made before the player's data have come.
    HearAtOnce(this, &ForgottenLabCVTO::ShowGate, {GameEvent::ID::STAGE_ENTER_TERRITORY});
}
void ForgottenLabCVTO::ShowGate() {
    // DEACTIVE is the view in which a district shows no effects any more, so it stands for an open
    // one here.
    const bool isOpen = User::DistrictContainer().GetDistrictViewState(kDistrict) == DistrictView::DEACTIVE;
    Model->getOrAdd<Animator>().play(isOpen ? "idle_0" : "closed_0");
}
void ForgottenLabCVTO::PlayFXLabOpen() {
    EffectManager::PlayEffect(kGateEffect, Model);
    Model->getOrAdd<Animator>().play("open_gate_0");
}

// The laboratory can't be used on another server. The player is told so.
static bool IsAway() {
    if (!RuntimeData::IsInAwayServer()) return false;
    PlayerMessage::Toast(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return true;
}
void ForgottenLabCVTO::OnClick() {
    // The tap is taken even on another server, and the toast appears there whether or not the tap
    // goes on.
    const bool goesOn = TakeTap();
    if (!IsAway() && goesOn) OpenMenu();
}
void ForgottenLabCVTO::OnOrder(eWorldObjectOrder order) {
    // IsAway also shows the toast, so it is asked for this one order and not for the others.
    if (order != eWorldObjectOrder::ForgottenLab || !IsAway()) BuildingCVTO::OnOrder(order);
}

void ForgottenLabCVTO::AddNotice(HUDNoticeInfo& notice) const {
    if (RuntimeData::IsInAwayServer() || !notice.Takes(HUDNoticePriority::Normal)) return;
    // The daily reward goes first; point rewards are looked at when there is none.
    if (User::ForgottenLabContainer().CanReceiveDailyReward()) {
        notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::ForgottenLabDaily});
    } else if (Util::GetCanReceivePointRewardCount() > 0) {
        notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::ForgottenLabPoint});
    }
}

static const Named<ForgottenLabCVTO> s_named;

}  // namespace game

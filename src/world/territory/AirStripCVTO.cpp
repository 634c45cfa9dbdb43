/*
 * Runs the supply plane of the home base as one endless routine, Serve, which lands, parks and
 * removes the plane by the countdown in the model. OnRefresh starts it once the player is entitled
 * to supplies. A tap doesn't move the plane: it sends a request, the answer arrives in OnReward,
 * and m_isTaken then lets Serve begin the take-off. TerritoryMusic reads m_state to choose the
 * music, so the state has to change before PlayMusic is called.
 */
#include "world/territory/AirStripCVTO.h"

#include <algorithm>
#include <functional>
#include <ranges>

#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/Windows.h"
#include "core/events/Hear.h"
#include "core/events/Raise.h"
#include "core/scene/AnimatorExtension.h"
#include "core/text/Format.h"
#include "data/assets/MakeModel.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_SUPPLY_PLANE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/missions/MissionContainer.h"
#include "model/player/Requirements.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Base.h"
#include "ui/base/GUI_TransportSupplyPopup.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "world/sound/SoundManager.h"
#include "world/sound/StageMusic.h"
#include "world/territory/TerritorySeasonManager.h"

namespace game {
using enum EnumAirstripState;

// Parts of the plane

std::string_view AirStripAnimation::StateName(EnumAirstripState state) const {
    const auto* const row =
        COMMON_BUILDING_SUPPLY_PLANE_INFO::Instance().GetANIMATIONNAME(static_cast<std::int64_t>(state));
    if (!row) return {};
    return m_ObjectType == ObjectType::Main ? row->Main : row->Sub;
}
float AirStripAnimation::LandingLength(EnumTerritorySeasonType season) const {
    const auto* const row =
        COMMON_BUILDING_SUPPLY_PLANE_INFO::Instance().GetAIRSTRIP(static_cast<std::int64_t>(season));
    // A sub part, a missing animator or a season without a row gives 0, which drops out of the
    // maximum that Serve takes.
    const auto* const animator = object().get<Animator>();
    return row && animator && m_ObjectType == ObjectType::Main ? animator->clipLength(row->LandingAnimName) : 0;
}
void AirStripAnimation::Play(EnumAirstripState state, float from) const {
    const std::string_view name = StateName(state);
    if (!name.empty())
        object().getOrAdd<Animator>().playInFixedTime(name, 0, m_ObjectType == ObjectType::Main ? from : 0);
}

// The plane's visits

bool AirStripCVTO::IsServed() {
    const auto& table = COMMON_BUILDING_SUPPLY_PLANE_INFO::Instance();
    const auto mission = static_cast<std::uint64_t>(COMMON_BUILDING_SUPPLY_PLANE_INFO::CONST_START_LANDING_REQUIREMENT);
    // The mission alone isn't enough: one row must also have its requirements met. Rows without
    // requirements don't count, or they would let this test pass for everyone.
    return User::MissionContainer().IsFinished(mission) && std::ranges::any_of(table.GetTABLE(), [](const auto& row) {
               return !row.Requirements.empty() && Util::VerifyRequirements(row.Requirements);
           });
}
double AirStripCVTO::Remaining() {
    const auto strip = User::BuildingContainer().AirStrip();
    // The model counts in milliseconds. Without an airstrip the answer is over 30 years, so no
    // plane falls due and no supplies can be asked for.
    return strip ? strip->GetSupplyRemainTime() / 1000 : 1e9;
}
static void Change(const std::function<void(AirStripBuildingObj& strip)>& change) {
    const auto strip = User::BuildingContainer().AirStrip();
    if (!strip) return;
    User::BuildingContainer().Modify(std::vector{strip->MyObjID}, [&](BuildingObj& building) {
        change(static_cast<AirStripBuildingObj&>(building));
    });
}
void AirStripCVTO::BeginFirstSupply() const {
    const auto strip = User::BuildingContainer().AirStrip();
    // Without the test of isFirstSupply, each new view of the airstrip would set the first supply
    // time again.
    if (strip && strip->isFirstSupply) Change(&AirStripBuildingObj::SetFirstSupplyTime);
}
void AirStripCVTO::OnLeave() {  // kept in the model: the next visit makes a new view
    Change([](AirStripBuildingObj& strip) { strip.hasLeftBase = true; });
}

void AirStripCVTO::awake() {
    BuildingCVTO::awake();
    Hear(this, &AirStripCVTO::OnReward);
    // IsServed depends on a finished mission, so a change of missions must give OnRefresh the
    // chance to start the service.
    Hear(this, &BuildingCVTO::Refresh, {GameEvent::ID::DATA_BASE_INFO_MISSION});
    HearAtOnce(this, &AirStripCVTO::OnLeave, {GameEvent::ID::STAGE_EXIT_TERRITORY});
    for (const auto& colon : colons) colon->properties["_TexIndex"] = 10;
}
void AirStripCVTO::OnRefresh() {
    BuildingCVTO::OnRefresh();
    // Refreshes repeat, but the routine must exist only once: a second Serve would share m_plane,
    // m_state and m_isTaken with the first.
    if (m_service || !Building() || !IsServed()) return;
    BeginFirstSupply();
    m_service = run(Serve());
}

Routine AirStripCVTO::Serve() {
    for (;; co_await nextFrame()) {
        MakePlane();
        float landing = 0;
        for (const auto* const part : m_plane->getAll<AirStripAnimation>(true)) {
            landing = std::max(landing, part->LandingLength(TerritorySeasonManager::GetTerritorySeasonType()));
        }
        // The landing has to begin early enough to end at 0: if it takes 8 seconds, the wait ends
        // when 8 are left. Without a landing animation it ends at 0, and the plane is simply
        // there.
        co_await until([landing] { return Remaining() <= landing; });
        // Cleared before the landing, not after it: the supplies can already be taken while ToIdle
        // plays, and that reward must still count in the wait below.
        m_isTaken = false;
        m_plane->setActive(true);
        if (const double left = Remaining(); left > 0) {  // the plane touches down when the countdown reaches 0
            m_state = Landing;
            PlayMusic();
            // A player who arrives midway sees only the rest: with a landing of 8 seconds and 3
            // left, the animation starts at second 5.
            co_await PlayAll(Landing, landing - static_cast<float>(left));
            co_await PlayAll(ToIdle);
        }
        m_state = Idle;
        // Not awaited, as the wait below decides when idling is over: when the reward comes, or
        // when a new countdown rises above the landing time.
        PlayAll(Idle);
        // The player may also take the supplies on another phone.
        co_await until([this, landing] { return m_isTaken || Remaining() > landing; });
        co_await PlayAll(TakeOff);
        RemovePlane();
    }
}
Wait AirStripCVTO::PlayAll(EnumAirstripState state, float from) {
    m_state = state;
    double seconds = 0;
    for (const auto* const part : m_plane->getAll<AirStripAnimation>(true)) {
        part->Play(state, from);
        const auto* const animator = part->object().get<Animator>();
        const bool leads = animator && part->m_ObjectType == AirStripAnimation::ObjectType::Main;
        if (leads) seconds = std::max<double>(seconds, animator->state().length - from);
    }
    return engine::seconds(seconds);
}
void AirStripCVTO::MakePlane() {
    if (m_plane) return;
    const auto& table = COMMON_BUILDING_SUPPLY_PLANE_INFO::Instance();
    const auto* row = table.GetAIRSTRIP(static_cast<std::int64_t>(TerritorySeasonManager::GetTerritorySeasonType()));
    if (!row) row = table.GetAIRSTRIP(static_cast<std::int64_t>(EnumTerritorySeasonType::Base));
    m_plane = MakeModel(GamePath::eAssetType::EFFECT, row ? row->AssetName : "fx_territory_airsupply_00", *planeRoot);
    m_plane->setActive(false);
}
void AirStripCVTO::RemovePlane() {
    // None has to be set before PlayMusic, or TerritoryMusic would still find a plane and could
    // choose the season's music.
    m_state = None;
    destroy(*m_plane);
    m_plane = nullptr;
    PlayMusic();
}

// A film or a story scene keeps its own music, and returns to this music when it ends.
void AirStripCVTO::PlayMusic() const {
    if (GameFlow::IsInFilm() || Windows::IsOpen("GUI_StoryCutScene")) {
        SoundManager::SetPrevBGM(BGMSound(TerritoryMusic(), 0.3f, 0.3f, 0.5f, true));
    } else {
        Raise(GameEvent::ID::BGM_STAGE_PLAY, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
    }
}

// The board: two digits each for hours, minutes and seconds.
void AirStripCVTO::update() {
    const auto left = static_cast<std::int64_t>(std::clamp(Remaining(), 0.0, 1e9));
    // Goes on only when the whole second has changed. The -1 at the start lets the first call
    // through.
    if (std::exchange(m_shownSeconds, left) == left) return;
    const std::int64_t hours = left < 24 * 3600 ? left / 3600 : 99;
    // The leading 1 keeps the zeros behind it: 3725 seconds are 1 hour, 2 minutes and 5 seconds,
    // which gives 1010205. The text has seven characters for every time, and the loop skips the
    // first.
    const std::string text = std::to_string(1'000'000 + hours * 10'000 + left / 60 % 60 * 100 + left % 60);
    for (std::size_t i = 0; i < digits.size(); ++i) digits[i]->properties["_TexIndex"] = static_cast<int>(text[i + 1]);
}

// Supplies

void AirStripCVTO::AddNotice(HUDNoticeInfo& notice) const {
    if (!m_service || Remaining() > 0 || !notice.Takes(HUDNoticePriority::Normal)) return;
    const bool isChristmas = TerritorySeasonManager::GetTerritorySeasonType() == EnumTerritorySeasonType::Christmas;
    notice.Offer({HUDNoticePriority::Normal,
                  isChristmas ? eWorldObjectOrder::AssignSupplyXmas : eWorldObjectOrder::AssignSupply});
}
void AirStripCVTO::OnClick() {
    TakeTap();
    // After a request at second 100, taps send nothing until 103. m_askedAt begins at -3, so even
    // a tap at time 0 gets through.
    if (!m_service || Remaining() > 0 || frame().realTime < m_askedAt + kPatience) return;
    // A player without the bonus is first offered to buy it.
    const bool isOffered = !AirStripBuildingObj::IsUserBoughtSupplyBonus() && PaymentManager::ReadyStore() &&
                           Windows::Open<GUI_TransportSupplyPopup>({OID()});
    // The time is noted only if the request went out, so after a failure the next tap may try
    // again at once.
    if (!isOffered && SendHandle::SendGS_BUILDING_SUPPLY_REWARD_REQ(OID())) m_askedAt = frame().realTime;
}
void AirStripCVTO::OnOrder(eWorldObjectOrder order) {
    if (order != eWorldObjectOrder::AssignSupply && order != eWorldObjectOrder::AssignSupplyXmas) return;
    OnClick();
    SendFunnelLog();
}
void AirStripCVTO::OnReward(const DATA_BASE_INFO_SUPPLY_REWARD& reward) {
    m_isTaken = true;
    const ObjID first = reward.rewards.empty() ? ObjID() : reward.rewards.front();
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(first.KIND()));
    if (item && !first.IsEmpty()) {
        // The toast names the first reward only; with the bonus, an amount of 500 is shown as
        // 1000.
        const std::uint64_t times = AirStripBuildingObj::IsUserBoughtSupplyBonus() ? 2 : 1;
        PlayerMessage::Toast(Util::TextFormat("COMMON_CAGO_REWARD", Util::Text(item->Name), first.Value1() * times));
    }
    if (!reward.package.empty()) Windows::Open<GUI_BoxPackagePopup>({.contents = {{.items = reward.package}}});
    Refresh();
}

static const Named<AirStripCVTO> s_named;
static const Named<AirStripAnimation> s_part;

}  // namespace game

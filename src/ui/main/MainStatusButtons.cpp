/*
 * Decides which status buttons the main screen shows and what each one opens. The table kKinds
 * pairs a look function, which reads the current game state and returns nothing for a hidden
 * button, with an open function. Ask walks the table and rebuilds m_shown in its order: Refresh
 * asks each row, while PassTime asks only the clocks and keeps the other buttons. A touch comes
 * back through Open with the row's index. The game state may have changed since the button was
 * drawn, so several open functions check their conditions again.
 */
#include "ui/main/MainStatusButtons.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/GameFlow.h"
#include "core/time/RealTimer.h"
#include "data/local/PlayerPrefsX.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "events/ClientEvents.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleHelper.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/field/BattleLists.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/GuildRules.h"
#include "model/heroes/HeroUse.h"
#include "model/player/CShieldHelper.h"
#include "model/player/ContentStateManager.h"
#include "model/player/MainUICondition.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"
#include "ui/base/ReportManager.h"
#include "ui/battles/GUI_RankWindow.h"
#include "ui/field/GUI_BookmarkPopup.h"
#include "ui/guild/GUI_GuildMemberBattleWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/camera/GameCameraController.h"
#include "world/field/LockRegionController.h"
#include "world/field/SeamlessManager.h"

namespace game {

using Button = std::optional<StatusButton>;

static bool IsInField() {
    return GameFlow::IsAt(StageType::StageField);
}
static bool IsAtHome() {
    return GameFlow::IsAt(StageType::StageTerritory);
}
static Button If(bool shown) {
    return shown ? Button(StatusButton()) : std::nullopt;
}
static void OpenByName(std::string_view window) {
    GUIScene::Instance()->OpenDisplay(window);
}

// Buttons that stay, at home or on the field map

static Button LookForField() {
    return If(IsInField());
}
static Button LookRanking() {
    return If(IsAtHome() && Util::MainUIConditionCheck(EnumMainUICategory::Ranking));
}

static const COMMON_GLOBAL_PVP_INFO::tagSEASON* PvpSeason() {
    return COMMON_GLOBAL_PVP_INFO::Instance().GetSEASON(1);  // the first row has the requirements
}
// The user ID is part of the key, so accounts on one device remember their unlocking separately.
static std::string UnlockKey() {
    return "MAINBOTTOM_BUTTON_UNLOCK_" + std::to_string(User::UserID()) + "_GLOBAL_PVP";
}
// Players who were already beyond the required level when the arena was added aren't told.
static bool IsJustUnlocked(std::span<const ObjID> requirements) {
    // The comparison is strict: with a required level of 10, a building at level 10 still gets the
    // unlock notice, but one at level 11 counts as unlocked before. One such requirement is enough
    // to suppress the notice.
    const bool wasBefore = std::ranges::any_of(requirements, [](const ObjID& required) {
        return required.Category() == EnumCategory::Building && required.Value1() >= 1 &&
               required.Value1() <
                   User::BuildingContainer().GetBuildingHighestLevel(static_cast<eBuildingKind>(required.KIND()));
    });
    return !wasBefore && !PlayerPrefsX::GetData(UnlockKey());
}
// Tells hidden from locked. A missing season, a closed feature or an unopened chronicle hides the
// button; being on an away server or failing the season's requirements shows it locked, without
// tickets or an unlock notice. The season must be checked for null before its requirements are
// read.
static Button LookGlobalPvp() {
    const auto* const season = PvpSeason();
    if (COMMON_GLOBAL_PVP_INFO::BATTLE_END == 1 || !season ||
        !Util::MainUIConditionCheck(EnumMainUICategory::GlobalPVP) ||
        !ChronicleHelper::VerifyRequirement(EnumChronicleCategory::Arena, 0).open) {
        return std::nullopt;
    }
    if (RuntimeData::IsInAwayServer() || !Util::VerifyRequirements(season->Requirements)) {
        return StatusButton{.isLocked = true};
    }
    const auto& pvp = GlobalPvpBattleManager::Instance();
    // Tickets are counted while no season number is set or the season is active; otherwise the
    // notice count is 0.
    const bool hasTickets = pvp.Season == 0 || pvp.seasonActive;
    return StatusButton{
        .noticeCount = hasTickets ? User::ResourcePointContainer().GetAmount(EnumResourcePoint::GlobalPVPTicket) : 0,
        .showUnLock = IsJustUnlocked(season->Requirements)};
}
static void OpenGlobalPvp() {
    if (Global::ContentStateManager().GetContentStateActive(EnumContentState::GLOBAL_PVP)) {
        Util::OpenGlobalPvpWindow(true);
    } else {
        ToastMessage::Show(Util::Text("E_UNIT_CONTENTS_OFF_MESSAGE"));
    }
}
// Runs the checks itself instead of relying on the button's state, and stops at the first that
// fails. ShowMessage only decides whether the reason is shown; a missing season is refused without
// a message.
bool Util::OpenGlobalPvpWindow(bool ShowMessage) {
    const auto refuse = [&](const std::string& why) {
        if (ShowMessage) ToastMessage::Show(why);
        return false;
    };
    if (RuntimeData::IsInAwayServer()) return refuse(Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    const auto [open, why] = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::Arena, 0);
    if (!open) return refuse(why);
    const auto* const season = PvpSeason();
    if (!season) return false;
    if (!VerifyRequirements(season->Requirements)) {
        // The message names the level of the first requirement only; the check for an empty list
        // protects the index.
        const std::int64_t level = season->Requirements.empty() ? 0 : season->Requirements[0].Value1();
        return refuse(TextFormat("E_COMBAT_LEVEL_ERROR", level));
    }
    OpenByName("GUI_GlobalPvpBattleWindow");
    return true;
}

// What needs the player's attention

static Button LookReports() {
    const auto& contents = User::FirstContentsContainer();
    const std::int64_t count = contents.GetAllCountSimpleReport();
    if (count < 1) return std::nullopt;
    return StatusButton{.effectKey = contents.NoticeReports.empty() ? "" : "FX_UI_NOTICELOSE", .noticeCount = count};
}
// Threats are looked up first, so an attack on the player wins over his own marches when both
// exist.
static Button LookMarches() {
    using enum UserBattle;
    const auto exists = [](std::initializer_list<UserBattle> lists) {
        return std::ranges::any_of(lists, [](UserBattle list) { return !Util::GetUserBattleList(list).empty(); });
    };
    if (exists({ScoutToMe, AttackToMe, AttackToGuildBuilding, InvaderEvent})) {
        return StatusButton{.effectKey = "FX_UI_STATE_R"};
    }
    return exists({ScoutFromMe, AttackFromMe, SupportToMe}) ? Button({.effectKey = "FX_UI_STATE_G"}) : std::nullopt;
}
static Button LookGuildInvaders() {
    bool exist = false;
    if (User::GuildDBID() != 0) {
        Util::ForEachInGuildBattleData(EnumFieldTaskKind::InvaderEvent, [&](auto&&...) { exist = true; });
    }
    return If(exist);
}
// The button disappears once no time is left. It is a clock in the table, so PassTime is enough to
// remove it.
static Button LookShieldRestriction() {
    const TimeSpan left(UserTimedTaskManager::GetRemainedTime(CShieldHelper::GetShieldRestrictTask().get()));
    if (!IsInField() || left <= TimeSpan()) return std::nullopt;
    return StatusButton{.time = Util::TimeSpanToDigitalString(left)};
}

static Ptr<const LockRegionObj> OpeningRegion() {
    // Regions count only on the field map at show level 1 or above; otherwise both the button and
    // its tool tip are left out.
    const bool isFar = IsInField() && SeamlessManager::ObjectShowLevel() >= 1;
    return isFar ? Field::LockRegionManager().GetMinmumRemainTime_UnLockRegionData() : nullptr;
}
static std::string TimeUntil(const LockRegionObj& region) {
    return Util::TimeSpanToDigitalString(std::max(region.DiffFromNowTIme(), TimeSpan()));
}
// The dimmed part is the time left divided by the whole time from the server's creation to the
// opening. With 10 days left and 30 days past, it is 10 / 40 = 0.25. An overdue region counts as 0
// left, which gives no time text and no dimming; the check of the whole avoids a division by zero.
static Button LookRegion() {
    const auto region = OpeningRegion();
    if (!region) return std::nullopt;
    const auto left = std::chrono::duration<float>(std::max(region->DiffFromNowTIme(), TimeSpan()));
    const auto past = std::chrono::duration<float>(RealTimer::Now() - User::Instance().GetServerCreateDateTime());
    const float whole = (left + past).count();
    return StatusButton{.time = left.count() > 0 ? TimeUntil(*region) : "",
                        .dimmed = whole > 0 ? left.count() / whole : 0};
}
void MainStatusButtons::OpenRegionToolTip(engine::Vec3 at) {
    const auto region = OpeningRegion();
    if (!region) return;
    Util::OpenToolTip("", Util::TextFormat("COMMON_UI_TERRITORY_EXPAND", TimeUntil(*region)),
                      {.position = {at.x, at.y},
                       .positionOffset = {0, 30},
                       .direction = Util::TIP_DIRECTION::DOWN_ONLY_CONTENT_REVERSE,
                       .isCloseImmediately = true,
                       .openTime = 3});
}

// At most one of these is shown. Plunder hides the wounded, even while it can't be fetched yet.

static bool CanSupportGuild() {
    // Guild support comes first among these three: the other two look functions show nothing while
    // this holds.
    return GuildManager::IsActive(EnumGuildActivity::SupportWork) && GuildManager::GetNewMarkCount_MemberWorker() > 0;
}
static bool HasPlunderAtHome() {
    return IsAtHome() && User::PlunderContainer().HasPlunder();
}
static Button LookGuildSupport() {
    return If(CanSupportGuild());
}
static void OpenGuildSupport() {
    if (GuildManager::IsActive(EnumGuildActivity::SupportWork)) {
        OpenByName("GUI_GuildSupportWindow");
    }
}
static Button LookPlunder() {
    const auto camp = User::BuildingContainer().FindBuilding(eBuildingKind::POWCAMP);
    return If(HasPlunderAtHome() && camp && camp->CanShowHarvestIcon() && !CanSupportGuild());
}
static Button LookWounded() {
    return If(Util::HasWoundedHero() && !HasPlunderAtHome() && !CanSupportGuild());
}
static void OpenHealing() {
    // Checked again because the last wounded hero may have recovered since the button was drawn.
    if (Util::HasWoundedHero()) OpenByName("GUI_HealPopup");
}

static void OpenBookmarks() {  // for the place in view
    const Vec3 place = GameCameraController::CamGroundPosition();
    // The ground lies in x and z, so z becomes the cell's second coordinate. The casts cut off the
    // fraction: 12.7 becomes 12.
    Open<GUI_BookmarkPopup>({.cell = {static_cast<int>(place.x), static_cast<int>(place.z)}});
}

struct StatusKind {
    std::string_view spriteKey;
    Button (*look)();
    void (*open)();
    bool isClock = false;  // it changes as time passes
};
// A row's position is both the button's place on the bar and its kind, so moving a row changes
// both.
static const StatusKind kKinds[] = {
    {"BOTTOM_MENU_FIELD_SEARCH", LookForField, [] { OpenByName("GUI_SearchPopup"); }},
    {"BOTTOM_MENU_BOOKMARK", LookForField, OpenBookmarks},
    {"BOTTOM_MENU_RANKING", LookRanking, [] { GUI_RankWindow::OpenUI(); }},
    {"BOTTOM_MENU_GLOBAL_PVP", LookGlobalPvp, OpenGlobalPvp},
    {"BOTTOM_MENU_HUNT", LookReports, ReportManager::Open_Report},
    {"", LookMarches, [] { OpenByName("GUI_UserFieldBattleWindow"); }},
    {"BOTTOM_MENU_GUILD_INVADER", LookGuildInvaders,
     [] { Open<GUI_GuildMemberBattleWindow>({GUI_GuildMemberBattleWindow::Tab::Defence}); }},
    {"BOTTOM_MENU_PROTECT_BLOCK", LookShieldRestriction, [] { OpenByName("GUI_WarProtectionPopup"); }, true},
    {"BOTTOM_MENU_LOCK_REGION", LookRegion, &LockRegionController::MoveToCloseUnlockRegion, true},
    {"BOTTOM_MENU_GUILD_SUPPORT", LookGuildSupport, OpenGuildSupport},
    {"BOTTOM_MENU_PLUNDER", LookPlunder, [] { OpenByName("GUI_PrisonCampWindow"); }},
    {"BOTTOM_MENU_HEAL", LookWounded, OpenHealing},
};

bool MainStatusButtons::IsRegion(int kind) {
    // Comparing the function works because LookRegion belongs to a single row; LookForField, used
    // by two, couldn't tell them apart. The kind must be a valid index.
    return kKinds[kind].look == LookRegion;
}
void MainStatusButtons::Open(int kind, engine::Vec3 at) {
    kKinds[kind].open();
    if (IsRegion(kind)) OpenRegionToolTip(at);
}
void MainStatusButtons::Unlock() {
    // The button keeps its lock until the next Refresh, since PassTime doesn't ask the arena's
    // row.
    PlayerPrefsX::SetData(UnlockKey(), 0);
}

template <class Wanted>
void MainStatusButtons::Ask(const Wanted& wanted) {
    // Builds a new list so that kept and new buttons stay in table order. If kinds 0, 1 and 7 are
    // shown and PassTime finds 7 expired and 8 due, 0 and 1 are moved over and the result is 0, 1,
    // 8. The look functions leave kind and spriteKey unset; they are filled in here.
    std::vector<StatusButton> shown;
    for (int kind = 0; kind < static_cast<int>(std::size(kKinds)); ++kind) {
        if (!wanted(kKinds[kind])) {
            const auto old = std::ranges::find(m_shown, kind, &StatusButton::kind);
            if (old != m_shown.end()) shown.push_back(std::move(*old));
        } else if (auto button = kKinds[kind].look()) {
            button->kind = kind;
            button->spriteKey = kKinds[kind].spriteKey;
            shown.push_back(std::move(*button));
        }
    }
    m_shown = std::move(shown);
}
void MainStatusButtons::Refresh() {
    Ask([](const StatusKind&) { return true; });
}
void MainStatusButtons::PassTime() {
    // This can also add or remove a clock's button, not just change its time.
    Ask([](const StatusKind& kind) { return kind.isClock; });
}

}  // namespace game

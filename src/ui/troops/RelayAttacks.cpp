/*
 * Works out how many battles in a row a march may fight against its target, and runs the control
 * that lets the player choose. RelayAttacksOf collects the options, their locks and the texts for
 * refusals; an empty list of options means there is no choice to offer. RelayChoice takes that
 * result through Offer, keeps the chosen kind in m_kind and redraws from these two in Show. Kind 0
 * stands for the single battle throughout, and clicks report back to the window through callbacks.
 */
#include "ui/troops/RelayAttacks.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldRules.h"
#include "model/player/Requirements.h"
#include "model/troops/Departures.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

static constexpr std::uint64_t kMoreBattles =
    BuffContents::EffectID(EnumBuffCategory::CapacityMultipleBattle, EnumCategory::IsleOutpost);

// The pointer leads into options, so it holds only as long as that list isn't changed or replaced.
const RelayAttacks::Option* RelayAttacks::Find(std::int32_t kind) const {
    const auto found = std::ranges::find(options, kind, &Option::kind);
    return found == options.end() ? nullptr : &*found;
}

// Finds out whether the player may fight this target several times. False: nobody can, so there is no choice.
static bool Judge(const ObjID& target, RelayAttacks& attacks) {
    const EnumMonsterType type = target.Category() == EnumCategory::Monster
                                     ? COMMON_MONSTER_INFO::Instance().GetMonsterType(std::int64_t(target.KIND()))
                                     : EnumMonsterType::Invalid;
    attacks.onText =
        type == EnumMonsterType::Normal ? "COMMON_MESSAGE_3TIMES_BATTLE2" : "COMMON_MESSAGE_3TIMES_BATTLE3";
    attacks.offText = "COMMON_MESSAGE_3TIMES_BATTLE_END2";
    // Everything but normal monsters is decided by type or category alone; the grade checks below
    // don't apply to it.
    if (type != EnumMonsterType::Normal) {
        return type == EnumMonsterType::Empire || target.Category() == EnumCategory::IsleUser ||
               target.Category() == EnumCategory::IsleOutpost;
    }
    const auto gradeOf = [](std::uint64_t monster) {
        return User::FirstContentsContainer().GetGrade(ObjID::MakeContentID(EnumCategory::Monster, monster));
    };
    constexpr int kBeatenWell = 3;
    // The grade reached against this very monster counts here, whereas the next line asks about
    // one fixed monster that opens the feature as a whole.
    const bool isActivated = gradeOf(target.KIND()) >= kBeatenWell;
    const bool isUnlocked = gradeOf(std::uint64_t(COMMON_CONST_INFO::MONSTER_RELAY_HUNT_CONDITION_KIND)) > 0;
    attacks.isUsable = isUnlocked && isActivated;
    // If the feature is open but this monster hasn't been beaten well enough, refusal stays empty
    // and RelayAttacksOf fills it in, since that text needs a count.
    if (!isUnlocked) attacks.refusal = Util::Text("E_FIELD_TASK_RELAY_ACTION_REQ_LV");
    if (!isActivated && User::GetCastleLevel() <= COMMON_CONST_INFO::MONSTER_RELAY_BATTLE_NEWBIE_TOOLTIP_LEVEL) {
        attacks.newbieTipSeconds = COMMON_CONST_INFO::MONSTER_RELAY_BATTLE_NEWBIE_TOOLTIP_TIME;
    }
    // True even if isUsable is false: the control is then shown in its locked form, where a click
    // explains why.
    return true;
}

RelayAttacks RelayAttacksOf(const FieldDeparture& march) {
    RelayAttacks attacks;
    // Joining or starting a rally, and any kind of task but a plain move, leaves the options
    // empty, which hides the control.
    if (march.rally != EnumFieldTaskRally::Single || march.kind != EnumFieldTaskKind::Move) return attacks;
    if (!Judge(march.targetID, attacks)) return attacks;
    // The single battle comes first and has no kind of its own, so it can be neither locked nor
    // counted as a multiple one.
    attacks.options.push_back({.name = Util::Text("COMMON_UI_BATTLE_START")});

    const auto start = Field::FieldObjectContainer().GetData(march.startID);
    const bool fromBase = march.startID.Category() == EnumCategory::IsleUser;
    // Buffs raise the count against normal monsters alone; other targets get the count from the
    // table.
    const bool growsByBuffs =
        march.targetID.Category() == EnumCategory::Monster &&
        COMMON_MONSTER_INFO::Instance().GetMonsterType(std::int64_t(march.targetID.KIND())) == EnumMonsterType::Normal;
    int least = 0;
    for (const auto& row : COMMON_FIELD_BUILDING_INFO::Instance().GetRELAYATTACK()) {
        // Without a known start that is a base or an outpost, just the single battle remains. The
        // check also makes the dereference of start below possible.
        if (!start || (!fromBase && march.startID.Category() != EnumCategory::IsleOutpost)) break;
        if ((fromBase ? row.ShowOptionFOUser : row.ShowOptionFOOutpost) != 1) continue;
        const auto& properties = fromBase ? row.PropertiesUser : row.PropertiesOutpost;
        const std::int64_t more =
            growsByBuffs && !properties.empty() ? BuffContents::Troop.GetBuffedQuantity(kMoreBattles, properties) : 0;
        // A row with 3 battles and a buff of 2 offers 5.
        const int count = row.RelayCount + static_cast<int>(more);
        const auto& requirements = fromBase ? row.RequirementsFOUser : row.RequirementsFOOutpost;
        attacks.options.push_back({.kind = static_cast<std::int32_t>(row.KIND),
                                   .count = count,
                                   .name = Util::TextFormat("COMMON_MESSAGE_3TIMES_BATTLE_BUTTON", count),
                                   .lock = Util::Text(row.TextLocked),
                                   .isLocked = !Util::VerifyRequirementsFO(*start, requirements, start->GuildID)});
        // Zero means that no row has been counted yet. The count is taken before buffs: rows of 3
        // and 5 give 3, even if buffs make them 5 and 7.
        least = least == 0 ? row.RelayCount : std::min<int>(least, row.RelayCount);
        if (!fromBase && !properties.empty())
            attacks.moreBy = Util::GetUnVerifyClientRequirementCondition(kMoreBattles);
    }
    if (!attacks.isUsable && attacks.refusal.empty()) {
        // Names the smallest count on offer, or 1 if the table gave no row for this start.
        attacks.refusal = Util::TextFormat("COMMON_MESSAGE_3TIMES_BATTLE2_UNABLE", std::max(least, 1));
    }
    return attacks;
}

void RelayChoice::BindControls(GUIDisplay& window) {
    m_window = window;
    Listen(window, m_part->btn_MultipleOptionListOpen, [this] {
        m_isListOpen = !m_isListOpen;
        // Fills the sheet before the view is moved to its first row.
        Show();
        m_part->sheet_MultipleOption->SetViewPositionToItemAt(0);
    });
    Listen(window, m_part->btn_MultipleReward, [this] { OnClickLocked(); });
    Listen(window, m_part->btn_MultipleOptionBuffToolTip, [this] { m_onWantsMore(m_attacks.moreBy); });
    m_part->sheet_MultipleOption->onEvent[eSheetEvent::ItemClicked].add(
        {window, [this](const SheetNotice& notice) {
             const auto* const option = notice.As<RelayAttacks::Option>();
             // Passes a copy, because OnClickOption calls Show, which replaces the sheet's items
             // while the option is still in use.
             if (option) OnClickOption(RelayAttacks::Option(*option));
         }});
}

// Takes new attacks, for instance after a change of start, and tries to keep the kind the player
// had. It doesn't call m_onChosen, so a caller that depends on the kind has to read it afterwards.
void RelayChoice::Offer(RelayAttacks attacks, std::int32_t kind) {
    m_attacks = std::move(attacks);
    m_isListOpen = false;
    m_kind = 0;
    const auto canHave = [](const RelayAttacks::Option& option) { return option.kind != 0 && !option.isLocked; };
    if (kind != 0 && CanChoose()) {
        const RelayAttacks::Option* chosen = m_attacks.Find(kind);
        if (!chosen || !canHave(*chosen)) {
            chosen = nullptr;
            for (const auto& option : m_attacks.options) {
                // If the wanted kind is gone or locked, the smallest open count takes its place:
                // with 3 and 5 open and 10 locked, asking for 10 gives 3. With none open, m_kind
                // stays 0.
                if (canHave(option) && (!chosen || option.count < chosen->count)) chosen = &option;
            }
        }
        if (chosen) m_kind = chosen->kind;
    }
    Show();
    // Hints still running from an earlier offer would otherwise hide the new tip too soon.
    m_hints.stop();
    m_hints = m_window->run(ShowHints());
}

void RelayChoice::Show() {
    using game::Show;
    Show(&m_part.object(), !m_attacks.options.empty());
    Show(m_part->go_MultipleRewardList, m_attacks.isUsable);
    Show(m_part->go_MultipleRewardLocked, !m_attacks.isUsable);
    m_part->lbl_MultipleBattleLocked->text = Util::Text("COMMON_UI_BATTLE_START");
    Util::LabelColorTo(m_part->lbl_MultipleBattleLocked, FONT_COLOR::GRAY_1);
    // Find gives null if no option has this kind, and then the label keeps its text.
    if (const auto* const chosen = m_attacks.Find(m_kind)) m_part->lbl_MultilpleBattleReward->text = chosen->name;

    Show(m_part->sheet_MultipleOption, m_isListOpen);
    std::vector<RelayAttacks::Option> rows = m_attacks.options;
    for (auto& row : rows) row.isChosen = row.kind == m_kind;
    // Higher kinds come first, which puts the single battle with its kind 0 below the multiple
    // ones.
    std::ranges::sort(rows, std::greater(), &RelayAttacks::Option::kind);
    m_part->sheet_MultipleOption->SetItems<Block>(std::move(rows));
}
void RelayChoice::Block::OnUpdatedBlock(const RelayAttacks::Option& option) {
    lblName->text = option.name;
    game::Show(goSelected, option.isChosen);
    game::Show(goLocked, option.isLocked);
}

void RelayChoice::OnClickLocked() {
    if (!m_attacks.refusal.empty()) ToastMessage::Show(m_attacks.refusal);
}
void RelayChoice::OnClickOption(const RelayAttacks::Option& option) {
    if (option.kind == m_kind) return;
    // Leaves the choice and the open list untouched, so the player can pick another row right
    // away.
    if (option.isLocked) return void(ToastMessage::Show(option.lock));
    // Looked up before m_kind changes, as the text for switching off names the count that is being
    // given up.
    const auto* const old = m_attacks.Find(m_kind);
    const bool turnsOn = m_kind == 0, turnsOff = option.kind == 0;
    // Going from one multiple count to another gives no message; just leaving or returning to the
    // single battle does. Turning 3 battles off shows offText with 3.
    if (turnsOn || turnsOff) {
        ToastMessage::Remove(m_toast);
        m_toast = ToastMessage::Show(turnsOn ? Util::TextFormat(m_attacks.onText, option.count)
                                             : Util::TextFormat(m_attacks.offText, old ? old->count : 1));
    }
    m_kind = option.kind;
    m_isListOpen = false;
    Show();
    // Comes last, so the window finds the new kind already in place when it reacts.
    m_onChosen();
}

// Shown once, as the window opens.
Routine RelayChoice::ShowHints() {
    if (m_attacks.newbieTipSeconds > 0 && !m_attacks.options.empty()) {
        const Vec3 at = m_part->lbl_MultipleBattleLocked->object().position();
        Util::OpenToolTip("", Util::Text("COMMON_MESSAGE_RELAY_BATTLE"),
                          {.position = {at.x, at.y},
                           .positionOffset = {80, 20},
                           .direction = Util::TIP_DIRECTION::DOWN_ONLY_CONTENT_REVERSE,
                           .isCloseImmediately = true,
                           .openTime = static_cast<float>(m_attacks.newbieTipSeconds)});
    }
    const Ref<SceneObject> tip = m_part->go_MultipleOptionBuffToolTip;
    // The tip about getting more battles appears only if RelayAttacksOf found a requirement that
    // isn't met yet.
    tip->setActive(!m_attacks.moreBy.IsEmpty());
    co_await seconds(CLIENT_REQUIREMENT_CONDITIONS_INFO::TOOLTIP_DISPLAY_TIME_CAPACITYMULTIPLE_OUTPOST);
    // Tested again because the object may have gone during the wait.
    if (tip) tip->setActive(false);
}

}  // namespace game

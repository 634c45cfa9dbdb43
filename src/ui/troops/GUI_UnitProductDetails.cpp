// What GUI_UnitProductWindow shows of the chosen unit: its figures, its model, and the sockets of its category.
#include <algorithm>

#include "data/rows/IQDT.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/CLIENT_MODELVIEW_TRANSFORM_INFO.h"
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"
#include "data/tables/COMMON_UNIT_SOCKET_INFO.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/player/ContentStateManager.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/Requirements.h"
#include "model/troops/UnitFigures.h"
#include "model/troops/UnitSocketContainer.h"
#include "model/troops/UnitStatContainer.h"
#include "requests/Player.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/troops/GUI_DetailInfoToolTip.h"
#include "ui/troops/GUI_UnitBuffPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/GUI_UnitReinforcePopup.h"
#include "ui/troops/GUI_UnitReinforceResultPopup.h"

namespace game {

// Figures

static constexpr std::string_view kStatNames[] = {"BATTLE_STAT_INFORMATION_005", "BATTLE_STAT_INFORMATION_035",
                                                  "BATTLE_STAT_INFORMATION_006", "BATTLE_STAT_INFORMATION_034",
                                                  "BATTLE_STAT_INFORMATION_037", "BATTLE_STAT_INFORMATION_036"};

// Where the window shows the figure; -1: nowhere.
static int PlaceOf(const UnitFigure& figure, EnumCategory units) {
    // Life, defence and critical damage have one place each, whatever the category. Every other
    // stat is treated as damage.
    switch (figure.stat) {
        case EnumBuffCategory::MaxLife:
            return GUI_UnitProductWindow::MaxLife;
        case EnumBuffCategory::Defense:
            return GUI_UnitProductWindow::Defense;
        case EnumBuffCategory::CriticalDamage:
            return GUI_UnitProductWindow::Critical;
        default:
            // Soldiers and vehicles have a single damage figure. Aircraft have one for missiles
            // and one for guns, and a figure of another weapon gets no place.
            if (units != EnumCategory::Aircraft) return GUI_UnitProductWindow::Damage;
            return figure.weapon == WeaponTypes::WEAPON_MISSILE    ? GUI_UnitProductWindow::MissileDamage
                   : figure.weapon == WeaponTypes::WEAPON_SHOOTING ? GUI_UnitProductWindow::GunDamage
                                                                   : -1;
    }
}

// Works in two passes: the first picks the places that fit the category and empties them, the
// second writes the figures that FiguresOf returns for the unit.
void GUI_UnitProductWindow::ShowUnit() {
    const ObjID unit = Order().Unit();
    const bool isAircraft = Units() == EnumCategory::Aircraft;
    const auto* const product = Order().Row();
    lblContents->text = product ? Util::Text(product->GetDesc()) : std::string();
    lblBottomDetailTitle->text = Util::GetNameFrom(unit);
    for (int i = 0; i < kStats; ++i) {
        const auto place = static_cast<std::size_t>(i);
        const bool isOfAircraft = i == GunDamage || i == MissileDamage;
        // For aircraft the gun and missile places show and the common damage place hides; for
        // soldiers and vehicles it is the other way round. The remaining places show for every
        // category.
        stats.objectAt(place).setActive(isOfAircraft ? isAircraft : i != Damage || !isAircraft);
        stats[place].lbl_abilityText->text = Util::Text(kStatNames[i]);
        // A place that gets no figure below would otherwise keep the numbers of the unit shown
        // before.
        for (Label* const value : {stats[place].lbl_abilityValue.get(), stats[place].lbl_abilityValue_ADD.get(),
                                   stats[place].lbl_enhanceValue.get()})
            value->text = "";
    }
    for (const UnitFigure& figure : FiguresOf(unit)) {
        const int place = PlaceOf(figure, Units());
        // The -1 of PlaceOf must not reach the cast below, where it would become a huge index.
        if (place < 0) continue;
        const Stat& stat = stats[static_cast<std::size_t>(place)];
        stat.lbl_abilityValue->text = Util::BattleStatValueToAmountString(figure.base);
        stat.lbl_abilityValue_ADD->text = Util::BattleStatGapValueToAmountString(figure.base, figure.buffed);
        // The enhancement level is looked up by the figure's target and stat, not by the unit
        // itself.
        const std::int64_t key = COMMON_UNIT_BUFF_INFO::Instance().GetKey(figure.target, figure.stat);
        stat.lbl_enhanceValue->text =
            "+" +
            std::to_string(User::UnitStatContainer().GetEnhanceLv(ObjID::MakeContentID(EnumCategory::UnitStat, key)));
        const auto colorOf = [&](bool isBackground) {
            // If the table's text gives no colour, Color(1) is used.
            return Util::HexStringToColor(Util::GetUnitStatColor(figure.target, figure.stat, isBackground))
                .value_or(Color(1));
        };
        stat.spr_abilityIcon->color = colorOf(true);
        stat.lbl_abilityValue->color = colorOf(false);
    }
}

void GUI_UnitProductWindow::OnClickDetails() {
    // The button works as a switch: a tap while the tooltip is open closes it.
    if (const auto* const tip = GuiScene()->GetDisplay<GUI_DetailInfoToolTip>(); tip && tip->IsOpened()) {
        return void(GuiScene()->CloseDisplay<GUI_DetailInfoToolTip>());
    }
    auto* const tip = Open<GUI_DetailInfoToolTip>({.unit = Order().Unit()});
    if (!tip) return;
    // The parent comes first because the local position is relative to it. Only x and y are set to
    // zero; the depth stays as it is.
    tip->object().setParent(go_DetailInfoPos);
    tip->object().localPosition = Vec3(0, 0, tip->object().localPosition.z);
}

// The figures stand around the model, at places that depend on the kind of unit.
void GUI_UnitProductWindow::ShowModel() {
    auto* const view = GUI_ModelViewManager::LoadFromQDT(*this, Order().Unit());
    // Only soldiers play the animation sequence, and only if the model view could be loaded.
    if (view && Units() == EnumCategory::Soldier) view->PlayAnimationSequence();
    const auto* const places =
        CLIENT_MODELVIEW_TRANSFORM_INFO::Instance().GetCollectTABLE(ObjectID(), Units(), m_kind).First();
    // Without a row for this window, category and kind the figures are hidden, while the model
    // stays.
    Show(anim_abilityOpen, places);
    if (!places) return;
    // The order must match the numbering of the places in stats, as in kStatNames: entry i moves
    // figure i. A new figure needs an entry in both arrays.
    const Vec3 positions[kStats] = {places->AbilityPosition_MaxLife,   places->AbilityPosition_Damage,
                                    places->AbilityPosition_Defense,   places->AbilityPosition_Penetration,
                                    places->AbilityPosition_GunDamage, places->AbilityPosition_MissileDamage};
    for (std::size_t i = 0; i < kStats; ++i) stats.objectAt(i).localPosition = positions[i];
    anim_abilityOpen->play(places->AbilityAnimState);
}

// Enhancing

// If the player may not enhance, tells why: the server has switched it off, or a requirement isn't met yet.
static bool MayEnhance(EnumContentState off, EnumCategory units, bool isReady, std::int64_t helpKind) {
    // The state says that the feature is off, so an active state blocks it.
    if (Global::ContentStateManager().GetContentStateActive(off)) {
        ToastMessage::Show(Util::Text("E_UNIT_CONTENTS_OFF_MESSAGE"));
        return false;
    }
    const auto* const row = COMMON_UNIT_BUFF_INFO::Instance().GetREQUIREMENTTABLE(static_cast<std::int64_t>(units));
    // A category without a requirement row can't be enhanced, and the player gets no message.
    if (!row) return false;
    // isReady is the caller's own condition. If it or the requirement fails, the same help opens.
    const bool may = isReady && Util::VerifyRequirement(row->Requirement);
    if (!may) GUI_HelpInfoPopup::Open(helpKind);
    return may;
}
void GUI_UnitProductWindow::OnClickEnhance(EnumBuffCategory stat) {
    // Enhancing has no condition besides the requirement in the table, hence the true.
    if (MayEnhance(EnumContentState::UNIT_ENHANCE_OFF, Units(), true, CLIENT_HELP_POPUP_INFO::KIND_UNIT_STAT_ENHANCE)) {
        Open<GUI_UnitReinforcePopup>({.unit = Order().Unit(), .stat = stat});
    }
}
void GUI_UnitProductWindow::OnClickSocket() {
    // The popup exchanges buffs of open sockets, so without one the help opens instead.
    const bool hasOne = User::UnitSocketContainer().GetOpenSlotCount(Units()) > 0;
    if (MayEnhance(EnumContentState::UNIT_SOCKET_OFF, Units(), hasOne, CLIENT_HELP_POPUP_INFO::KIND_UNIT_SOCKET)) {
        Open<GUI_UnitBuffPopup>({.unit = Order().Unit()});
    }
}

// Sockets

// The number of the socket that has just opened, from the mark that tells of it. 0: the mark is about something else.
static int SlotOf(const ObjID& mark, EnumCategory units) {
    constexpr std::uint64_t kUnitSocketSlot = 30;  // the kind of such marks
    const auto* const row =
        mark.KIND() == kUnitSocketSlot
            ? COMMON_UNIT_SOCKET_INFO::Instance().GetSLOTTABLE(static_cast<std::int64_t>(mark.DatabaseID()))
            : nullptr;
    // A socket of another category also gives 0, so its mark is left for when that category is
    // shown.
    return row && row->UnitType == units ? row->SlotNum : 0;
}

// A new socket looks locked until it opens with its effect.
void GUI_UnitProductWindow::ShowSockets() {
    const auto marks = User::NewMarkContainer().GetCollection(EnumNewMark::Operation);
    for (int number = 1; number <= static_cast<int>(lst_Socket.size()); ++number) {
        // Socket numbers start at 1 and the list at 0: socket 1 is lst_Socket[0].
        SocketSlot& slot = lst_Socket[static_cast<std::size_t>(number) - 1];
        const bool isNew =
            std::ranges::any_of(marks, [&](const ObjID& mark) { return SlotOf(mark, Units()) == number; });
        // An open socket is drawn normally, and so is a locked one without news. One with a mark,
        // or in the middle of its effect, only gets its count. IsUnlocking matters once the mark
        // has been deleted but the effect still runs: without it the socket would look open too
        // early.
        if (slot.IsOpen() || !(isNew || slot.IsUnlocking())) {
            slot.Show(Units(), number);
        } else {
            slot.ShowCount(Units(), number);
        }
    }
}

// Opens new sockets with their effect, but not while the player is enhancing a unit.
void GUI_UnitProductWindow::UnlockSockets() {
    const auto isOpen = [&](const auto* display) { return display && display->IsOpened(); };
    // Leaves the marks untouched, so a later call can still play the effect.
    if (isOpen(GuiScene()->GetDisplay<GUI_UnitReinforcePopup>())) return;
    if (isOpen(GuiScene()->GetDisplay<GUI_UnitReinforceResultPopup>())) return;
    std::vector<ObjID> seen;
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Operation)) {
        const int number = SlotOf(mark, Units());
        // Drops the 0 of unrelated marks, which would wrap around as an index, and numbers beyond
        // the slots of this window.
        if (number < 1 || number > static_cast<int>(lst_Socket.size())) continue;
        SocketSlot& slot = lst_Socket[static_cast<std::size_t>(number) - 1];
        // Keeps a second call from starting the effect again on the same socket.
        if (slot.IsOpen() || slot.IsUnlocking()) continue;
        slot.PlayUnlockEffect();
        seen.push_back(mark);
    }
    if (seen.empty()) return;
    // Deletes just the marks whose effect has started here; the others remain for later.
    SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(seen);
    // If another socket starts while one is still waiting, the wait begins anew and both are drawn
    // open together at its end.
    m_unlocking.stop();
    m_unlocking = run(OpenUnlocked());
}
Routine GUI_UnitProductWindow::OpenUnlocked() {
    co_await seconds(SocketSlot::kUnlockSeconds);
    // The prefix is needed because the member function of the same name hides the free one. The
    // category is read after the wait, so the sockets drawn are those of the category chosen by
    // then.
    game::ShowSockets(lst_Socket, Units());
}

}  // namespace game

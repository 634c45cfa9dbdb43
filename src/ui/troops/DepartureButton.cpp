/*
 * Draws the departure button in one of three looks and, beside it, the player's resource points
 * and the price. BindControls has to run first, because it sets the window on which the note's
 * routine runs. Show then picks the button and fills in its text and the counter, and hands a
 * price on a red button to ShowCost. That compares usual and present cost and may call ShowNote,
 * which appears once until Reset allows it again.
 */
#include "ui/troops/DepartureButton.h"

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "engine/Tween.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

// The three looks are separate buttons, so the same handler is attached to each; whichever is
// visible does the same thing.
void DepartureButton::BindControls(GUIDisplay& window, const Callable<void()>& onClick) {
    m_window = window;
    for (const auto& button : {m_part->btnExec_RedNone, m_part->btnExec_RedCost, m_part->btnExec_GreenNone}) {
        Listen(
            window, button, [onClick] { onClick(); }, Defines::SFX_UI_BUTTON_ATTACK);
    }
}
void DepartureButton::Reset() {
    // The routine is stopped before the note is hidden here, because a stopped FadeNote no longer
    // reaches its own last step and would leave the note standing.
    m_note.stop();
    m_isNoted = false;
    m_part->panelDiscountNoticeTooltip->setActive(false);
}

// Three kinds of points have fixed sprites, the others take theirs from the table. Without a row
// the name is empty.
static std::string_view IconOf(EnumResourcePoint point) {
    switch (point) {
        case EnumResourcePoint::CommanderPointSack:
            return "SPR_GUILD_LOG_BATTLE";
        case EnumResourcePoint::CommanderPointNano:
            return "SPR_Atlas_ZQ_Item_IconResource_Item_101";
        case EnumResourcePoint::CommanderHaviorPoint:
            return "SPR_Commander_Point_Action";
        default: {
            const auto* const row = CLIENT_RESOURCE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(point));
            return row ? row->SpritePortraitKey : std::string_view();
        }
    }
}

void DepartureButton::Show(std::string_view text, bool isPeaceful, const DepartureCost& cost, bool isEnough) {
    const ObjID shown = cost.Shown();
    const bool hasPrice = !shown.IsEmpty();
    // Peaceful goes before price: such a departure gets the green button even if a cost is set.
    // The counter below still appears then, but ShowCost is skipped.
    m_current = isPeaceful ? m_part->btnExec_GreenNone : hasPrice ? m_part->btnExec_RedCost : m_part->btnExec_RedNone;
    for (UIButtonEx* const button :
         {m_part->btnExec_RedNone.get(), m_part->btnExec_RedCost.get(), m_part->btnExec_GreenNone.get()}) {
        game::Show(button, button == m_current.get());
    }
    m_part->lblExec_RedNone->text = m_part->lblExec_RedCost->text = m_part->lblExec_GreenNone->text = Util::Text(text);

    game::Show(m_part->go_ResourceCounterRoot, hasPrice);
    if (!hasPrice) return;
    const auto point = static_cast<EnumResourcePoint>(shown.KIND());
    // Written as amount and capacity, for example "30/100".
    m_part->lbl_ResourceCounter->text = std::to_string(User::ResourcePointContainer().GetAmount(point)) + "/" +
                                        std::to_string(User::GetResourcePointCapacity(point));
    for (const auto& icon : {m_part->spr_ResourceCounterType, m_part->sprUseCost, m_part->sprDiscountOriginCost}) {
        Util::SpriteTo(icon, IconOf(point));
    }
    if (!isPeaceful) ShowCost(cost, isEnough);
}

void DepartureButton::ShowCost(const DepartureCost& cost, bool isEnough) {
    // If the player can't pay, red replaces whatever color the look would give.
    const auto write = [&](Label* label, std::int64_t amount, FONT_COLOR color) {
        label->text = Util::MakeAmountString(amount, {.fullset = true});
        Util::LabelColorTo(label, isEnough ? color : FONT_COLOR::RED_1);
    };
    const std::uint64_t content = cost.Shown().ContentID();
    // A free departure is treated like one at the usual cost, so it shows no discount, surcharge
    // or note.
    const auto look = cost.isFree ? DepartureCost::Look::Origin : cost.ShownAs();
    const bool isLower = look == DepartureCost::Look::Discount, isHigher = look == DepartureCost::Look::Surcharge;
    game::Show(m_part->goNormalUseCost, !isLower);
    game::Show(m_part->goDiscountUseCost, isLower);
    game::Show(m_part->goDiscountCostTag, isLower && !cost.discountTag.empty());
    // Both labels are filled each time, since the visibility set above decides which one the
    // player sees.
    write(m_part->lblUseCount, cost.BuffedOf(content), isHigher ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
    write(m_part->lblDiscountBuffedCount, cost.BuffedOf(content), FONT_COLOR::GREEN_1);
    m_part->lblDiscountOriginCount->text = Util::MakeAmountString(cost.OriginOf(content), {.fullset = true});
    m_part->lblDiscountCostTag->text = cost.discountTag;
    // Has to come after the writes above, as it replaces the amount and also a red color.
    if (cost.isFree) {
        m_part->lblUseCount->text = "FREE";
        Util::LabelColorTo(m_part->lblUseCount, FONT_COLOR::WHITE_1);
    }
    if (isLower) ShowNote(cost.discountText);
    if (isHigher) ShowNote(cost.surchargeText);
}

void DepartureButton::ShowNote(const std::string& text) {
    // An empty text doesn't use up the single showing, so a later cost with a text can still bring
    // the note.
    if (m_isNoted || text.empty()) return;
    m_isNoted = true;
    m_part->lblDiscountNoticeTooltip->text = text;
    m_note = m_window->run(FadeNote());
}
Routine DepartureButton::FadeNote() {
    constexpr double kFade = 0.5, kShown = 3;
    const Ref<SceneObject> note = m_part->panelDiscountNoticeTooltip;
    note->getOrAdd<Panel>().alpha = 0;
    note->setActive(true);
    fade(note.get(), 1, kFade);
    // The fades run beside this routine, so it waits for them itself: 0.5 s to appear plus 3 s to
    // read. The second wait is 1 s, longer than the 0.5 s fade, so the note is switched off after
    // it has vanished.
    co_await seconds(kFade + kShown);
    fade(note.get(), 0, kFade);
    co_await seconds(2 * kFade);
    note->setActive(false);
}

}  // namespace game

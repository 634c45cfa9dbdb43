/*
 * Puts checks and questions between a click on an order and its execution. A click passes the
 * shield test, then the object's own verification, and then either runs at once or waits in a
 * routine for the player's answers. While the menu is open, it hides the union plate of the same
 * object.
 */
#include "ui/hud/GUI_HUDFieldObjectMenu.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "ui/field/ConfirmAttack.h"
#include "ui/hud/GUI_HUDUnionPlate.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/WorldGUIManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum eWorldObjectOrder;

struct OrderRule {
    eWorldObjectOrder order;
    AttackQuestions questions;  // asked before the order; all orders below may also cost the player's shield
};
// An order that isn't listed runs without questions. FieldResourceMove is listed with no flags
// set, so it still goes through ConfirmAttack, which asks about the player's own shield.
static constexpr OrderRule kRules[] = {
    {FieldGotoScout, {.ally = true, .beginner = true}},
    {FieldAttack, {.ally = true, .beginner = true}},
    {FieldJointAttack, {.ally = true, .beginner = true, .isRally = true}},
    {FieldCityStation, {.ally = true, .isRally = true}},
    {FieldResourceMove, {}},
};

void GUI_HUDFieldObjectMenu::OnOpened(const Param& param) {
    GUI_HUDObjectMenu::OnOpened(param);
    HideUnionPlate(true);
}
void GUI_HUDFieldObjectMenu::OnClosed(bool forced) {
    // The waiting routine would call RunOrder on this menu, so it must not outlive the opening.
    m_asking.stop();
    HideUnionPlate(false);
    WFieldObjContainer::HideArea();
    GUI_HUDObjectMenu::OnClosed(forced);
}
void GUI_HUDFieldObjectMenu::HideUnionPlate(bool hide) {
    if (auto* const plate = GUIScene::WorldGUIManager()->FindHUD<GUI_HUDUnionPlate>(WorldObject())) plate->Hide(hide);
}

void GUI_HUDFieldObjectMenu::OnClickOrder(eWorldObjectOrder order) {
    const auto* const rule = std::ranges::find(kRules, order, &OrderRule::order);
    const bool mayCost = rule != std::end(kRules);
    // A protected target is refused before the object verifies the order, with a text of its own
    // for scouting. FieldResourceMove skips this test because its ally flag is unset.
    if (mayCost && rule->questions.ally && Field::IsProtectedByShield(OwnerObjID())) {
        ToastMessage::Show(Util::Text(order == FieldGotoScout ? "COMMON_SYSTEM_MESSAGE_SHIELD_CONDITION_SCOUT"
                                                              : "COMMON_SYSTEM_MESSAGE_SHIELD_CONDITION"));
        return;
    }
    if (!WorldObject() || !WorldObject()->OnVerifyOrder(order)) return;
    // A new order replaces one whose questions are still unanswered, so that two can't both be
    // run.
    m_asking.stop();
    if (!mayCost) return RunOrder(order);
    m_asking = run(ConfirmAttack(OwnerObjID(), rule->questions, [this, order] { RunOrder(order); }));
}

static const Named<GUI_HUDFieldObjectMenu> s_named;

}  // namespace game

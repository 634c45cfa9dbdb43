#include "ui/hud/GUI_HUDFieldObjectMenu.h"

#include "core/jobs/Coming.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/ShieldWarning.h"
#include "model/guild/GuildRelations.h"
#include "model/player/CShieldHelper.h"
#include "ui/hud/GUI_HUDUnionPlate.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/WorldGUIManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum eWorldObjectOrder;

struct OrderRule {
    eWorldObjectOrder order;
    bool isAttack, asksBeginners, isRally;  // all of them may cost the player's shield
};
static constexpr OrderRule kRules[] = {
    {FieldGotoScout, true, true, false},   {FieldAttack, true, true, false},
    {FieldJointAttack, true, true, true},  {FieldJoinAttack, true, true, true},
    {FieldCityStation, true, false, true}, {FieldResourceMove, false, false, false},
};

void GUI_HUDFieldObjectMenu::OnOpened(const Param& param) {
    GUI_HUDObjectMenu::OnOpened(param);
    HideUnionPlate(true);
}
void GUI_HUDFieldObjectMenu::OnClosed(bool forced) {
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
    if (rule != std::end(kRules) && rule->isAttack && Field::IsProtectedByShield(OwnerObjID())) {
        ToastMessage::Show(Util::Text(order == FieldGotoScout ? "COMMON_SYSTEM_MESSAGE_SHIELD_CONDITION_SCOUT"
                                                              : "COMMON_SYSTEM_MESSAGE_SHIELD_CONDITION"));
        return;
    }
    if (!WorldObject() || !WorldObject()->OnVerifyOrder(order)) return;
    m_asking.stop();
    m_asking = run(AskAndRun(order));
}

// Each question must be answered with yes. What there is to ask is known from the start.
Routine GUI_HUDFieldObjectMenu::AskAndRun(eWorldObjectOrder order) {
    using Question = std::function<void(MessageBox::Callback)>;
    std::vector<Question> questions;
    const auto* const rule = std::ranges::find(kRules, order, &OrderRule::order);
    if (rule != std::end(kRules)) {
        const int type = rule->isRally ? 2 : 1;
        const auto target = Field::FieldObjectContainer().GetData(OwnerObjID());
        if (rule->isAttack && target && GuildRelations::IsMyAlliance(target->GuildID)) {
            questions.push_back([](auto answered) { MessageBox::ShowAttacktoAllianceConfirm(answered); });
        }
        if (Util::IsWarningRemoveShield(OwnerObjID())) {
            questions.push_back([type](auto answered) {
                const bool isBeginner = CShieldHelper::GetUserOwnShield(EnumShieldType::User_Birtyday) != nullptr;
                MessageBox::ShowRemoveShieldConfirm(type, isBeginner, answered);
            });
        }
        if (rule->asksBeginners && Util::IsWarningRemoveShieldForNewbieAtkEmpire(OwnerObjID())) {
            questions.push_back(
                [type](auto answered) { MessageBox::ShowRemoveShieldConfirmForNewbieAtkEmpire(type, answered); });
        }
    }
    for (const Question& ask : questions) {
        const Coming<MessageBox::Feedback> answer;
        ask(answer);
        co_await answer.Come();
        SoundManager::Play_SFX(kClickSound);
        if (!answer->Yes()) co_return;
    }
    RunOrder(order);
}

static const Named<GUI_HUDFieldObjectMenu> s_named;

}  // namespace game

/*
 * Asks the player for each confirmation that an attack on the target needs, one message after
 * another, and starts the attack after the last yes. The conditions are checked up front, and the
 * coroutine then waits for each answer in turn. If no question applies, the attack starts without
 * a pause.
 */
#include "ui/field/ConfirmAttack.h"

#include "core/jobs/Coming.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/ShieldWarning.h"
#include "model/guild/GuildRelations.h"
#include "model/player/CShieldHelper.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIDisplay.h"
#include "world/sound/SoundManager.h"

namespace game {

// All questions are known before the first is asked.
engine::Routine ConfirmAttack(ObjID target, AttackQuestions wanted, std::function<void()> go) {
    using Question = std::function<void(MessageBox::Callback)>;
    std::vector<Question> questions;
    // Both shield messages take this number: 2 for a rally, 1 for a single attack.
    const int type = wanted.isRally ? 2 : 1;
    const auto object = Field::FieldObjectContainer().GetData(target);
    // A target that the field doesn't know has no guild to compare, so the alliance question is
    // left out.
    if (wanted.ally && object && GuildRelations::IsMyAlliance(object->GuildID)) {
        questions.push_back([](auto answered) { MessageBox::ShowAttacktoAllianceConfirm(answered); });
    }
    if (Util::IsWarningRemoveShield(target)) {
        questions.push_back([type](auto answered) {
            const bool isBeginner = CShieldHelper::GetUserOwnShield(EnumShieldType::User_Birtyday) != nullptr;
            MessageBox::ShowRemoveShieldConfirm(type, isBeginner, answered);
        });
    }
    if (wanted.beginner && Util::IsWarningRemoveShieldForNewbieAtkEmpire(target)) {
        questions.push_back(
            [type](auto answered) { MessageBox::ShowRemoveShieldConfirmForNewbieAtkEmpire(type, answered); });
    }
    for (const Question& ask : questions) {
        // Each question needs its own answer; a shared one would already hold the previous reply.
        const Coming<MessageBox::Feedback> answer;
        ask(answer);
        co_await answer.Come();
        SoundManager::Play_SFX(kClickSound);
        // The first refusal ends everything: later questions aren't asked, and go isn't called.
        if (!answer->Yes()) co_return;
    }
    go();
}

}  // namespace game

/*
 * Turns a hit into a number that rises above the unit and fades. CreateDamageText makes the text,
 * Tell checks that it can be shown and creates an effect in the open window, and Rise animates it.
 * Each number has its own effect, destroyed when its lifetime ends or when the window closes.
 */
#include "ui/battles/GUI_BattleDamageText.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/ResourcesEx.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "engine/Named.h"
#include "engine/Timer.h"
#include "engine/Tween.h"
#include "ui/controls/UIEffect.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/battle/DamageText.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/camera/GameCameraController.h"

namespace game {

Color fx_ui_damagetext::ColorOf(EnumDamageType type) const {
    switch (type) {
        case EnumDamageType::Normal:
            return col_NormalAtk;
        case EnumDamageType::Critical:
            return col_CriticalAtk;
        case EnumDamageType::Dot:
            return col_DotAtk;
        case EnumDamageType::Recovery:
            return col_Recovery;
        case EnumDamageType::Miss:
            return col_Miss;
        default:
            // Other types keep the colour that the label already has.
            return values->color;
    }
}
void fx_ui_damagetext::Rise(EnumDamageType type, const std::string& text, Vec3 place, double seconds) {
    constexpr double kFade = 0.3;
    constexpr float kBeside = 20;  // spreads several numbers, so that they don't cover each other
    // A miss shows a localized word, and the text passed in is ignored.
    values->text = type == EnumDamageType::Miss ? Util::Text("COMMON_EXPLORE_ATTACK_MISS") : text;
    values->color = ColorOf(type);
    object().setPosition(place);
    // The offset is added after placing, in local units. With the default settings, a number
    // starts 80 to 120 above the unit and up to 20 to either side, then rises by 160.
    object().localPosition +=
        Vec3(RandomBetween(-kBeside, kBeside), defaultheight + RandomBetween(-kBeside, kBeside), 0);
    moveLocal(&object(), object().localPosition + Vec3(0, height, 0), seconds).ease(Ease::OutQuad);
    // Fading fills the last 0.3 seconds: a life of 1.5 starts it at 1.2. A shorter life than 0.3
    // starts it at once.
    fade(&values->object(), 0, kFade).delay(std::max(seconds - kFade, 0.0));
}

void CreateDamageText(const ObjID& unitID, std::int64_t amount, EnumDamageType type) {
    GUI_BattleDamageText::Tell(unitID, type, MakeDamageText(amount, type));
}
void GUI_BattleDamageText::Tell(const ObjID& unitID, EnumDamageType type, const std::string& text) {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const window = scene ? scene->GetDisplay<GUI_BattleDamageText>() : nullptr;
    const BattleObject* const unit = WBattleObjContainer::FindBattleObject(unitID);
    if (!unit || !window || !window->IsOpened() || !GameCameraController::GetCurrentCamera()) return;
    SceneObject* const effect = Util::CreateUIEffect(Defines::FX_UI_DAMAGETEXT, window->goFxRoot);
    const auto numbers = effect ? effect->getAll<fx_ui_damagetext>(true) : std::vector<fx_ui_damagetext*>();
    if (numbers.empty()) return;
    const double life = CLIENT_CONST_INFO::DAMAGETEXT_LIFETIME;
    effect->setActive(true);
    // The unit's position is read once, so the number does not follow a unit that moves on.
    numbers.front()->Rise(type, text, GUIWorkspace::PlaceOf(unit->Position()), life);
    // The timer is tied to the effect, since OnClosed may destroy that earlier.
    engine::after(life, {*effect, [effect] { ResourcesEx::Destroy(effect); }});
}
void GUI_BattleDamageText::OnClosed(bool) {
    DestroyChildrenAll(*goFxRoot);
}

static const Named<fx_ui_damagetext> s_number;
static const Named<GUI_BattleDamageText> s_named;

}  // namespace game

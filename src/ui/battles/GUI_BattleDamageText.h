// The window in which an explore battle's damage numbers rise from whoever is hit (world/battle/DamageText.h).
#pragma once
#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

// Component of the effect "FX_UI_DAMAGETEXT": one number, which rises from where the unit was when it was hit.
class fx_ui_damagetext final : public Component {
public:
    Bound<Label> values{"values"};
    Setting<Color> col_NormalAtk{"col_NormalAtk"}, col_CriticalAtk{"col_CriticalAtk", {1, 0.6f, 0.1f, 1}};
    Setting<Color> col_DotAtk{"col_DotAtk", {0.8f, 0.4f, 1, 1}}, col_Miss{"col_Miss", {0.7f, 0.7f, 0.7f, 1}};
    Setting<Color> col_Recovery{"col_Recovery", {0.4f, 1, 0.4f, 1}};
    Setting<float> defaultheight{"defaultheight", 100}, height{"height", 160};  // where it begins, and how far it rises

    void Rise(EnumDamageType type, const std::string& text, Vec3 place, double seconds);

private:
    Color ColorOf(EnumDamageType type) const;
};

class GUI_BattleDamageText final : public WindowDisplay {
public:
    Bound<SceneObject> goFxRoot{"goFxRoot"};

    static void Tell(const ObjID& unitID, EnumDamageType type, const std::string& text);  // only if the window is open

protected:
    void OnClosed(bool forced) override;
};

}  // namespace game

// The effect "FX_UI_PASSIVEINFO" above a squad: what buffs add to it. Lines without a text are left out.
#pragma once
#include <utility>
#include <vector>

#include "core/Enums.h"
#include "engine/Widgets.h"

namespace game {
using namespace engine;

class fx_ui_passiveinfo final : public Component {
public:
    static constexpr int kLines = 3;
    BoundList<Label> lbls{"lbls", kLines}, values{"values", kLines};
    Setting<Color> col_Atk{"col_Atk"}, col_Def{"col_Def"}, col_HP{"col_HP"};

    void SetData(const std::vector<std::pair<EnumBuffCategory, std::string>>& lines);
};

}  // namespace game

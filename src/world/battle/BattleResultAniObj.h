// The camera that some battle scenes have for the result. It is switched off when the battle begins.
#pragma once
#include "engine/Bound.h"

namespace game {
using namespace engine;

class BattleResultAniObj final : public Component {
public:
    static constexpr std::string_view STR_TAG_NAME = "BattleResultAni";
    Link<SceneObject> go_CamPivot{"go_CamPivot"};

    static BattleResultAniObj* Instance();  // null in scenes without it
    void ShowCamera(bool show);
};

}  // namespace game

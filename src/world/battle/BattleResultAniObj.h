// The camera that a battle's scene may have for its result. It is off while the fight begins.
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

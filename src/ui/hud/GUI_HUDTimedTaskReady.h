// A bubble that comments on a march, or on a guild's resource site.
#pragma once
#include "ui/hud/BillboardDisplay.h"

namespace game {

class GUI_HUDTimedTaskReady final : public BillboardDisplay {
public:
    enum class UIType {
        NONE,
        MONSTER_BATTLE_WAIT,   // the seconds until a battle begins
        EMPIRE_SUBTITLE,       // what a monster says of the march between it and the player
        GUILD_RESOURCE_DOUBLE  // comes and goes
    };
    struct PARAM {
        UIType eUIType = UIType::NONE;
        ObjID id;                 // of the march
        bool attackedMe = false;  // the monster's own one
    };
    Bound<SceneObject> m_pRootObject{"m_pRootObject"};
    Bound<Label> m_lbl_talk{"m_pRootObject/m_lbl_talk"};

    GUI_HUDTimedTaskReady() : BillboardDisplay(eHUDMirroredTransform::HeadUP) {}

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool) override { m_blinking.stop(); }

private:
    void Tick();
    std::string MonsterLine() const;
    Routine Blink();
    PARAM m_param;
    RoutineHandle m_blinking;
};

}  // namespace game

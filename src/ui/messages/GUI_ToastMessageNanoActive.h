// Tells the player that a hero's nano mode is on. Closes when the machine gun opens.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToastMessageNanoActive final : public WindowDisplay {
public:
    struct PARAM {
        std::string spriteKey;   // of the hero
        std::string strContent;  // a text or its key
    };
    Bound<Sprite> spr_Hero{"spr_Hero"};
    Bound<Label> lbl_contentText{"lbl_contentText"};
    Setting<float> m_keepAliveSec{"m_keepAliveSec", 3};

    int DisplayLayerID() const override { return MainGUIManager::TopMost; }

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game

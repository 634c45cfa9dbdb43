// The toast on screen, for most styles. It closes once its animation has played or its time is up.
#pragma once
#include "engine/Animator.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToastMessageGadget final : public WindowDisplay {
public:
    Bound<Sprite> m_iconSpr{"sprIcon"};
    Bound<Label> m_titleText{"lblTitle"}, m_contentText{"lblContent"};
    Bound<Animator> m_animation{"animation"};

    int DisplayLayerID() const override { return MainGUIManager::TopMost; }
    void OpenByManager(const ToastMessage::Data& data);
    double EndTime() const { return m_endTime; }  // grows when the same toast is shown again

protected:
    void OnRefreshed(const Param& param, bool opening) override;
    void OnLoop() override;

private:
    void RefreshContents(const ToastMessage::Data& data);

    int m_messageObjID = ToastMessage::OBJID_ERROR;
    double m_endTime = 0;
};

}  // namespace game

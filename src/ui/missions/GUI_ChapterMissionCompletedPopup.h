// Celebrates the end of a chapter, then closes by itself.
//     co_await Closed(Open<GUI_ChapterMissionCompletedPopup>({.chapter = 3}));
#pragma once
#include "engine/Animator.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ChapterMissionCompletedPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t chapter = 0;
    };
    Bound<Label> m_lbl_Cahpter{"m_lbl_Cahpter"};
    Bound<Animator> m_Animator{"m_Animator"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    bool OnTouched(SceneObject*, bool pressed) override {  // any place closes it
        return PopupDisplay::OnTouched(nullptr, pressed);
    }
    bool ConfirmToClose(const Button* pressed) override { return m_isSeen && PopupDisplay::ConfirmToClose(pressed); }

private:
    void ShowAll() { m_lbl_Cahpter->text = std::to_string(m_param.chapter); }
    Routine PlayAndClose();
    Routine LetItBeSeen();

    PARAM m_param;
    bool m_isSeen = false;  // a touch may close it
};

}  // namespace game

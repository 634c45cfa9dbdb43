// Explains something: a title and a text.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_NoticePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::string noticeTitle, noticeTextKey;  // text keys
    };
    Bound<Label> m_lblTitle{"lblTitle"}, m_lblNoice{"lblNotice"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game

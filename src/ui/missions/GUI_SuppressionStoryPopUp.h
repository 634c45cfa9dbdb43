// Tells the story of a chapter of the suppression.
//     Open<GUI_SuppressionStoryPopUp>({.KIND = chapter});
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SuppressionStoryPopUp final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t KIND = 0;  // the chapter's row in CLIENT_EXPLOREBATTLE_INFO
    };
    Bound<Label> lbl_title{"lbl_title"}, lbl_story{"lbl_story"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game

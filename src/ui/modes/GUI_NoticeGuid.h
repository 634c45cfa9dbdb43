// Guides the player through something new, one text at a time. ModeGuide opens it and tells it when a step is done.
#pragma once
#include <string>
#include <vector>

#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_NoticeGuid final : public WindowDisplay {
public:
    struct PARAM {
        std::vector<std::string> Title;  // the steps' texts
    };
    static void NextStep() { ++s_step; }
    static void PrevStep() { s_step = s_step > 0 ? s_step - 1 : 0; }

    Bound<Label> m_contentText{"m_contentText"};

protected:
    void OnRefreshed(const Param& param, bool isOpening) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    static inline std::size_t s_step = 0;
    std::vector<std::string> m_texts;
};

}  // namespace game

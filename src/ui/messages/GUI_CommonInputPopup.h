// Asks the player for one line of text, such as a new name. The opener checks the text, and closes the popup once the
// server has accepted it:
//     Open<GUI_CommonInputPopup>({.TextTitle = Util::Text("..."),
//                                 .cbVerifyText = [](const std::string& text) {
//                                     return text.empty() ? Reasons{FailedReason::EMPTY_TEXT} : Reasons{};
//                                 },
//                                 .cbOnExec = [](const std::string& text) { Rename(text); }});
#pragma once
#include <set>

#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommonInputPopup final : public PopupDisplay {
public:
    enum class FailedReason {
        EMPTY_TEXT = 1,
        INVALID_LENGTH,
        INVALID_SPECIAL_CHAR,
        INVALID_BANNED_WORD,
        SAME_TEXT,
        COOLTIME
    };
    using Reasons = std::set<FailedReason>;

    struct PARAM {  // display texts, not keys
        std::string TextTitle, TextContent;
        std::string TextInputDefault;  // in the field at first
        std::string TextInputEmpty;    // shown while the field is empty
        std::string TextExec;
        Callable<Reasons(const std::string& text)> cbVerifyText;  // without it, any text is accepted
        Callable<void(const Reasons& reasons)> cbOnFailed;
        Callable<void(const std::string& text)> cbOnExec;
    };
    Bound<Label> lblTitle{"lblTitle"}, lblContent{"lblContent"};
    Bound<Input> ipt_Text{"ipt_Text"};
    Bound<UIButtonEx> btn_Exec{"btn_Exec"};
    Bound<Label> lbl_Exec{"btn_Exec/lbl_Exec"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void OnClick_Exec();

    PARAM m_param;
};

}  // namespace game

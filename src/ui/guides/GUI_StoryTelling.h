// Tells a story page by page, each typed out over its picture. The first touch completes a page, the second turns it.
//     co_await Closed(Open<GUI_StoryTelling>({GUI_StoryTelling::PagesOf(noticeKind)}));
#pragma once
#include <deque>

#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomTypewriterEffect.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_StoryTelling final : public WindowDisplay {
public:
    struct TellingData {
        std::string szTitle, szBody;        // text keys
        std::string spriteKey, szBGTexKey;  // the icon, the picture
    };
    struct PARAM {
        std::vector<TellingData> talkList;
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Body{"lbl_Body"};
    Bound<CustomTypewriterEffect> writer{"lbl_Body"};
    Bound<UIButtonEx> m_Button_Next{"Button_Next"};
    Bound<Sprite> spr_Icon{"spr_Icon"};
    Bound<TextureWidget> tex_Background{"tex_Background"};

    static std::vector<TellingData> PagesOf(std::int64_t noticeKind);

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void OnClickNext();
    void ShowNext();
    std::deque<TellingData> m_pages;
};

}  // namespace game

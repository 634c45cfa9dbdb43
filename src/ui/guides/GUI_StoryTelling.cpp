/*
 * Turns the dialogue rows of a notice into pages and shows them one at a time. A PARAM fills the
 * queue and brings up its first page. From then on the button drives the window: it completes a
 * page that is still being typed, otherwise it takes the next page off the queue, and an empty
 * queue closes the window.
 */
#include "ui/guides/GUI_StoryTelling.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_NPCNOTICE_DIALOGUE_INFO.h"
#include "engine/Named.h"

namespace game {

std::vector<GUI_StoryTelling::TellingData> GUI_StoryTelling::PagesOf(std::int64_t noticeKind) {
    std::vector<TellingData> pages;
    for (const auto& row : CLIENT_NPCNOTICE_DIALOGUE_INFO::Instance().GetCollectTELLING(noticeKind)) {
        pages.push_back({std::string(row.textkeyTitle), std::string(row.textKeyBody), std::string(row.SpriteKey),
                         std::string(row.BGTexture)});
    }
    return pages;
}

void GUI_StoryTelling::OnBuilt() {
    BindControlEvent(m_Button_Next, &GUI_StoryTelling::OnClickNext);
}
void GUI_StoryTelling::OnRefreshed(const Param& param, bool) {
    const PARAM* const given = param.As<PARAM>();
    // A refresh without a PARAM leaves the queue and the current page as they are.
    if (!given) return;
    m_pages = {given->talkList.begin(), given->talkList.end()};
    ShowNext();
}

void GUI_StoryTelling::ShowNext() {
    if (m_pages.empty()) return Close();
    const TellingData page = std::move(m_pages.front());
    m_pages.pop_front();
    lbl_Title->text = Util::Text(page.szTitle);
    lbl_Body->text = Util::Text(page.szBody);
    // Reset after the body has its new text, because the writer works on that same label.
    writer->ResetForSetNewText();
    writer->update();
    Util::TextureTo(tex_Background, page.szBGTexKey);
    Util::SpriteTo(spr_Icon, page.spriteKey);
}
void GUI_StoryTelling::OnClickNext() {
    writer->IsActive() ? writer->Finish() : ShowNext();
}

static const Named<GUI_StoryTelling> s_named;

}  // namespace game

/*
 * Shows the title and the story of the chapter given by m_param.KIND.
 */
#include "ui/missions/GUI_SuppressionStoryPopUp.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "engine/Named.h"

namespace game {

void GUI_SuppressionStoryPopUp::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_SuppressionStoryPopUp::ShowAll);
}
void GUI_SuppressionStoryPopUp::ShowAll() {
    const auto* const chapter = CLIENT_EXPLOREBATTLE_INFO::Instance().GetCHAPTER(m_param.KIND);
    // A chapter without a row clears both labels, so no text from an earlier draw remains.
    lbl_title->text = chapter ? Util::Text(chapter->Title) : "";
    lbl_story->text = chapter ? Util::Text(chapter->Desc) : "";
}

static const Named<GUI_SuppressionStoryPopUp> s_named;

}  // namespace game

/*
 * Lists the usable languages and asks the player before it switches to another. A click goes
 * through OnClick to a message box, whose answer calls Choose. That changes the language here,
 * clears away closed windows, tells the server and restarts the game if the player wants it.
 */
#include "ui/settings/GUI_LanguageManagementWindow.h"

#include "core/GameFlow.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Named.h"
#include "requests/Player.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"

namespace game {

std::string GUI_LanguageManagementWindow::MainTitle() const {
    return Util::Text("COMMON_LANGUAGE_SELECTION");
}
void GUI_LanguageManagementWindow::OnBuilt() {
    Draws(&GUI_LanguageManagementWindow::ShowAll);
    BindSheetEvent(m_sheetList, eSheetEvent::ItemClicked, &GUI_LanguageManagementWindow::OnClick);
}
void GUI_LanguageManagementWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
}

void GUI_LanguageManagementWindow::ShowAll() {
    m_lblInfo->text = Util::Text("COMMON_LANGUAGE_SELECTION_CONTENTS");
    const eLANGUAGE_CODE current = Language::Instance().GetLanguageCode();
    std::vector<ItemData> rows;
    for (int code = static_cast<int>(eLANGUAGE_CODE::NONE) + 1; code < static_cast<int>(eLANGUAGE_CODE::END); ++code) {
        const auto language = static_cast<eLANGUAGE_CODE>(code);
        const auto* const row = COMMON_LANGUAGE_INFO::Instance().GetTABLE(language);
        if (!row || !row->IsUsable()) continue;
        rows.push_back({language, row->LANGUAGE_SEQUENCE, Util::Text(row->TextKey), language == current});
    }
    // Because false sorts before true, the chosen language comes first and the others follow by
    // their sequence. With sequences 1, 2 and 3 and the last one chosen, the order is 3, 1, 2.
    // Equal sequences keep the order of their codes.
    std::ranges::stable_sort(rows, {}, [](const ItemData& row) { return std::pair(!row.isChosen, row.sequence); });
    m_sheetList->ShowItems<Block>(std::move(rows), &ItemData::code);
    m_sheetList->SetViewPositionToItemAt(0);
}
void GUI_LanguageManagementWindow::Block::OnInitialized() {
    btnLanguage->tweenTarget = nullptr;
    m_interactionButtons = {btnLanguage};
}
void GUI_LanguageManagementWindow::Block::OnUpdatedBlock(const ItemData& item) {
    lblLanguage->text = item.name;
    // The current language looks normal although a click on it does nothing, while the others look
    // disabled but can be chosen.
    btnLanguage->setState(item.isChosen ? ButtonState::Normal : ButtonState::Disabled, true);  // changes only the look
}

// Open windows are redrawn in the new language. Closed ones are destroyed, to be built anew when they next open.
static void Choose(eLANGUAGE_CODE language, bool restarts) {
    Language::Instance().SetLanguage(language);
    if (GUIScene* const scene = GUIScene::Instance()) scene->DestroyAllClosedDisplays();
    SendHandle::SendGS_USER_LANGUAGE_UPDATE_REQ(language);
    // Comes last, so that the request to the server is made before the game restarts.
    if (restarts) GameFlow::Reboot();
}
void GUI_LanguageManagementWindow::OnClick(const ItemData& language) {
    if (language.isChosen) return;
    // Copies the code, because the answer comes later, when the reference to the row may no longer
    // be valid.
    const auto answered = [code = language.code](const MessageBox::Feedback& answer) {
        // A touch beside the box changes nothing. "Yes" switches at once, and the other button is
        // no refusal: it switches and restarts.
        if (!answer.touchSpace) Choose(code, !answer.Yes());
    };
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_LANGUAGE_SELECTION_CONFIRM"), answered,
                     {Util::Text("COMMON_UI_BUTTON_OK"), Util::Text("COMMON_UI_RESTART_CONFIRM")});
}

static const Named<GUI_LanguageManagementWindow> s_named;

}  // namespace game

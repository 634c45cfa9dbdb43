/*
 * Picks the product guide that fits a window and lets a hero recommend it in a speech bubble.
 * ShowAll keeps the chosen table row in m_guide, from which OnClickMove later works out the
 * product to open in the shop. SetDepth remembers the parent window, so that the timer can repeat
 * the call through KeepDepth while ForceDepthUpdate asks for it.
 */
#include "ui/guides/GUI_ToolTip_Character.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/modes/SniperViewManager.h"

namespace game {

void GUI_ToolTip_Character::OnBuilt() {
    using Me = GUI_ToolTip_Character;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    for (const Bubble& bubble : go_Notitext) BindControlEvent(bubble.btn_Move, &Me::OnClickMove);
    Every(200ms, &Me::KeepDepth);
}
void GUI_ToolTip_Character::OnClosed(bool) {
    speaker.effect.Show("");
}

// The guides are built in the order of the rows, so the index from ChooseGuide serves both
// vectors. The window closes if no guide fits.
void GUI_ToolTip_Character::ShowAll() {
    const auto rows = CLIENT_PRODUCT_GUIDE_INFO::Instance().GetTABLEsByUI_Kind(static_cast<std::int32_t>(m_param.Kind));
    std::vector<Guide> guides;
    for (const auto* row : rows) guides.push_back(GuideOf(*row));
    const auto chosen = ChooseGuide(guides, {.needed = m_param.NecessaryConditions});
    if (!chosen) return Close();
    m_guide = rows[*chosen];
    const Guide& guide = guides[*chosen];
    const auto grade = GradeOfGuide(guide);
    // Here the grade itself is the index: with three notices, grades 0 to 2 have a text. A
    // negative grade becomes a huge number in the cast and fails the same test.
    if (!grade || static_cast<std::size_t>(*grade) >= guide.notices.size()) return Close();
    speaker.Show(guide, m_param.Scale);
    for (std::size_t place = 0; place < go_Notitext.size(); ++place) {
        const Bubble& bubble = go_Notitext[place];
        Show(&go_Notitext.objectAt(place), static_cast<std::int32_t>(place) == m_guide->NotiPos);
        bubble.lbl_NotiText->text = Util::Text(guide.notices[static_cast<std::size_t>(*grade)]);
        bubble.lbl_Move->text = Util::Text("SHOP_GEM_PURCHASE_GUIDE_TITLE");
    }
}

// Places the hero in front of the layer that darkens the windows below a popup.
void GUI_ToolTip_Character::SetDepth(const GUIDisplayBase& parentDisplay) {
    m_parent = parentDisplay;
    const GUIWorkspace& workspace = *GuiScene()->Workspace();
    int depth = parentDisplay.DefaultDisplayPanelDepth();
    if (workspace.ActivatedBackgroundBlokder()) {
        // One above the blocker: at a blocker depth of 20 the hero goes to 21, and a hero already
        // at 21 or higher stays where it is.
        depth = workspace.m_backBlockerPanel->depth + 1;
        if (pn_Character->depth >= depth) return;
    }
    pn_Character->depth = depth;
    if (RootPanel()) RootPanel()->depth = depth;
}
void GUI_ToolTip_Character::KeepDepth() {
    if (m_param.ForceDepthUpdate && m_parent && GuiScene()->Workspace()->ActivatedBackgroundBlokder())
        SetDepth(*m_parent);
}

void GUI_ToolTip_Character::OnClickMove() {
    const std::int64_t product = m_guide ? RecommendedProduct(GuideOf(*m_guide)) : 0;
    if (product == 0) return;
    // A copy, so that the loop below doesn't depend on m_param while windows open and close.
    const auto displays = m_param.CloseDisplays;
    if (m_param.Kind == UI_Kind::GUI_Sniper) {  // the shop opens once the player has left the scope
        // Captures the product by value, since the callback runs later and must not need this
        // window.
        SniperViewManager::SetCloseCallBack([product] { GUI_ShopWindow::OpenPackage(product); });
    } else {
        GUI_ShopWindow::OpenPackage(product);
    }
    for (const auto& display : displays) {
        if (display) display->Close();
    }
}

static const Named<GUI_ToolTip_Character> s_named;

}  // namespace game

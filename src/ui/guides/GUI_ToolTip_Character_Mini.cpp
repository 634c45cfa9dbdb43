/*
 * Picks a guide for one category of the main screen's menu and has a small hero recommend its
 * product for a limited time. ShowAll hands IsMet to ChooseGuide as the test for conditions; for
 * hero pieces this test also stores in m_lacking how many are missing, which the notice then
 * mentions. The chosen row stays in m_guide for the button that opens the shop.
 */
#include "ui/guides/GUI_ToolTip_Character_Mini.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/Prices.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/shop/GUI_ShopWindow.h"

namespace game {

void GUI_ToolTip_Character_Mini::OnBuilt() {
    using Me = GUI_ToolTip_Character_Mini;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Move, &Me::OnClickMove);
}
void GUI_ToolTip_Character_Mini::OnClosed(bool) {
    speaker.effect.Show("");
}

// How many of these pieces the player lacks for the hero's next grade; 0 if he doesn't have the hero.
static std::int64_t LackingPieces(std::int64_t heroKind, const ObjID& piece) {
    const auto hero = User::HeroContainer().FindHeroByKind(heroKind);
    if (!hero) return 0;
    const std::int32_t most = COMMON_CONST_INFO::CONST_PRODUCT_GUIDE_MAX_HERO_GRADE;
    Util::HeroStep next = Util::GetHeroGrade(hero->Kind(), {hero->GradeLevel, hero->GradePiece});
    // Keeps the lookup within the highest grade the guides cover: a hero at or above it is looked
    // up at that grade.
    if (hero->GradeLevel >= most) next.Grade = most;
    const auto* const grade = COMMON_HERO_INFO::Instance().GetGRADE(hero->Kind(), next.Grade, next.Piece);
    if (!grade) return 0;
    // The grade may cost several things; only the entry for this piece counts, and without one
    // nothing is lacking.
    const auto price = std::ranges::find(grade->Consumptions, piece.KIND(), &ObjID::KIND);
    if (price == grade->Consumptions.end()) return 0;
    const BuffQuery discount{.target = ObjID::MakeContentID(EnumCategory::Hero, 0),
                             .effect = ObjID::MakeContentID(EnumBuffCategory::ConsumeItem, EnumCategory::Hero)};
    // The price after discounts minus what the player owns: 30 needed and 22 owned gives 8. The
    // result is zero or negative once he has enough.
    return Util::CalcConsumption(discount, *price) - User::InventoryContainer().GetItemCount(piece.ContentID());
}
// Only conditions on items of type PIECE are judged here; others go to the general check, and an
// unknown item is never met.
bool GUI_ToolTip_Character_Mini::IsMet(const Guide& guide, const ObjID& condition) {
    if (condition.Category() != EnumCategory::Item) return IsGuideConditionMet(guide, condition);
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(condition.KIND()));
    if (!item || item->Type != EnumItemType::PIECE) return item && IsGuideConditionMet(guide, condition);
    const std::int64_t lacking = LackingPieces(guide.hero, condition);
    // Value1 is the largest gap at which the guide still appears. With a Value1 of 10, lacking 8
    // pieces meets the condition, while lacking 20 or none doesn't.
    if (lacking < 1 || lacking > condition.Value1()) return false;
    m_lacking = lacking;
    return true;
}

// The rows and guides share their indexes. IsMet runs inside ChooseGuide, so m_lacking must not be
// read before that call.
void GUI_ToolTip_Character_Mini::ShowAll() {
    const auto rows = CLIENT_PRODUCT_GUIDE_INFO::Instance().GetMAIN_MENUsByCategory(m_param.Category);
    std::vector<Guide> guides;
    for (const auto* row : rows) guides.push_back(GuideOf(*row));
    const auto chosen = ChooseGuide(
        guides, {.needed = m_param.NecessaryConditions,
                 .usesRate = m_param.UseRate,
                 .isMet = [this](const Guide& guide, const ObjID& condition) { return IsMet(guide, condition); }});
    if (!chosen) return Close();
    m_guide = rows[*chosen];
    const Guide& guide = guides[*chosen];
    const auto grade = GradeOfGuide(guide);
    // The test for empty notices also keeps size() - 1 below from wrapping around.
    if (!grade || guide.notices.empty()) return Close();
    speaker.Show(guide, m_param.Scale);
    // Grades count from 1 here and are clamped to the notices there are. With two notices, grades
    // 0 and 1 take the first, and grades 2 and 3 the second.
    const std::size_t notice = std::min(static_cast<std::size_t>(std::max(*grade - 1, 0)), guide.notices.size() - 1);
    const std::string_view text = guide.notices[notice];
    const bool isAboutHeroes =
        m_guide->Category == static_cast<std::int32_t>(GUI_MainRightMenuBar::eCategory::HeroGroup);
    // Texts of the hero category are formatted with the number of lacking pieces.
    lbl_NotiText->text = isAboutHeroes ? Util::TextFormat(text, m_lacking) : Util::Text(text);
    lbl_Move->text = Util::Text("SHOP_GEM_PURCHASE_GUIDE_TITLE");
    Show(go_Notitext, true);
    m_guide->Duration > 0 ? CloseAfter(m_guide->Duration) : Close();  // runs on while the parent bar is hidden
}
void GUI_ToolTip_Character_Mini::OnClickMove() {
    // Without a chosen row or a product, the button does nothing.
    if (const std::int64_t product = m_guide ? RecommendedProduct(GuideOf(*m_guide)) : 0; product != 0)
        GUI_ShopWindow::OpenPackage(product);
}

static const Named<GUI_ToolTip_Character_Mini> s_named;

}  // namespace game

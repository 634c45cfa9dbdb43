/*
 * Lists the skills of a hero, shows what the next enhancement of the chosen one costs, and opens
 * GUI_SkillEnhanceDetailPopup for it. The choice is kept in m_skill: Begin sets it, a tap changes
 * it, and both Skills and ShowPrice read it. Changes of hero or item data run ShowAll, so limits,
 * piece counts and the button follow the current state. PriceOf gathers the cost from the tables
 * and the inventory, and SkillPrice decides whether it can be paid.
 */
#include "ui/heroes/GUI_SkillEnhancePopup.h"

#include <algorithm>

#include "core/QDebug.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_EXPLORE_HERO_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/items/InventoryContainer.h"
#include "ui/controls/Controls.h"
#include "ui/heroes/GUI_SkillEnhanceDetailPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void GUI_SkillEnhancePopup::OnBuilt() {
    using Me = GUI_SkillEnhancePopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_ITEM});
    BindSheetEvent(sheet_SkillList, eSheetEvent::ItemClicked, &Me::OnClickSkill);
    BindControlEvent(btn_Enhance, &Me::OnClick_Enhance);
    BindHelp(btn_Guide, CLIENT_HELP_POPUP_INFO::KIND_HERO_SKILL_ENHANCE);
}
// Chooses the first skill in list order that can be enhanced. If there is none, m_skill stays
// empty, and ShowPrice then offers nothing.
void GUI_SkillEnhancePopup::Begin() {
    const std::vector<SkillItemData> skills = Skills();
    const auto first = std::ranges::find_if(skills, &SkillItemData::CanEnhance);
    m_skill = first == skills.end() ? ObjID() : first->SkillID;
}

// Joins the battle skills from the explorer table with the skills of the hero's grade, in this
// order. If the hero or either table row is missing, the list is empty rather than partial.
std::vector<GUI_SkillEnhancePopup::SkillItemData> GUI_SkillEnhancePopup::Skills() const {
    const auto hero = User::HeroContainer().GetData(m_param.heroID);
    if (!hero) return {};
    const HeroGradeRow* const own = hero->GetQDTGRADE();
    const auto* const explorer = COMMON_EXPLORE_HERO_INFO::Instance().GetGRADE(hero->Kind(), hero->GradeLevel);
    if (!own || !explorer) return {};
    std::vector<SkillItemData> rows;
    for (const List<ObjID> skills : {explorer->BattleSkills, own->Skills}) {
        for (const ObjID& skill : skills) {
            rows.push_back({.SkillID = skill,
                            .enhance = hero->GetSkillEnhance(skill),
                            .most = Util::GetMaxEnhance(skill, *hero, Util::SkillLimit::OfGrade),
                            .isSelected = skill == m_skill});
        }
    }
    return rows;
}
void GUI_SkillEnhancePopup::ShowAll() {
    sheet_SkillList->ShowItems<SkillBlock>(Skills(), &SkillItemData::SkillID);
    ShowPrice();
}
void GUI_SkillEnhancePopup::SkillBlock::OnUpdatedBlock(const SkillItemData& item) {
    const auto look = Util::GetSkillViewData(item.SkillID);
    if (look) Util::SpriteTo(spr_Icon, look->icon);
    lbl_Level->text = std::to_string(item.SkillID.Value1());
    game::Show(lbl_Enhance, item.enhance > 0);
    lbl_Enhance->text = "+" + std::to_string(item.enhance);
    game::Show(spr_Selected, item.isSelected);
    game::Show(go_Text, !item.CanEnhance());
    // A limit of 0 means that the present grade allows no enhancement at all, which gets its own
    // text and red; any other limit gets the second text in orange.
    lbl_Text->text =
        Util::Text(item.most == 0 ? "BASE_UI_HERO_CAMP_SKILL_ENHANCE_3_1" : "BASE_UI_HERO_CAMP_SKILL_ENHANCE_3_2");
    Util::LabelColorTo(lbl_Text, item.most == 0 ? FONT_COLOR::RED_1 : FONT_COLOR::ORANGE_1);
}

// What the next step takes: the hero's own pieces, and others that can make up for them.

struct SkillPrice {
    bool isKnown = false;  // a known price may be 0
    std::int64_t needed = 0;
    std::vector<ObjID> held;
    // Adds up all held pieces, so one kind can make up for the other: 4 and 7 pieces cover a need
    // of 10. An unknown price has needed 0 and nothing held, which would pass as 0 >= 0 without
    // the test of isKnown.
    bool IsEnough() const {
        std::int64_t all = 0;
        for (const ObjID& pieces : held) all += pieces.Value1();
        return isKnown && all >= needed;
    }
};
// Returns an unknown price if a table row is missing, which keeps the button locked instead of
// offering the step for nothing.
static SkillPrice PriceOf(const HeroObj& hero, const ObjID& skill, std::int64_t enhance) {
    const auto& skills = COMMON_SKILL_INFO::Instance();
    const auto* const row = skills.GetTABLE(static_cast<std::int64_t>(skill.KIND()));
    const HeroGradeRow* const grade = hero.GetQDTGRADE();
    if (!row || !grade) {
        if (!grade) QDebug::LogError("Could not find the cost data. Check COMMON_HERO_INFO tagGrade QDT");
        return {};
    }
    // The costs are listed by the enhancement to be reached: a skill at +2 needs the row for 3.
    const auto* const cost = skills.GetENHANCELEVELGROUP(row->EnhanceLevelGroupKIND, enhance + 1);
    if (!cost) {
        QDebug::LogError("Could not find the cost data. Check COMMON_SKILL_INFO QDT. CostGroupKIND : {0}",
                         row->EnhanceLevelGroupKIND);
        return {};
    }
    SkillPrice price{.isKnown = true, .needed = cost->PieceCount};
    for (const ObjID& piece : {row->ConsumptionPiece, grade->CombineConsumption}) {
        // Puts the player's own count in place of the table's value, so held says what he has, not
        // what is asked. The skill's piece comes first, then the grade's.
        price.held.push_back(piece.ModValue1(User::InventoryContainer().GetItemCount(piece.ContentID())));
    }
    return price;
}
void GUI_SkillEnhancePopup::ShowPrice() {
    const auto hero = User::HeroContainer().GetData(m_param.heroID);
    const std::int64_t enhance = hero ? hero->GetSkillEnhance(m_skill) : 0;
    // The tests run from left to right, so the hero is used only if he exists. Without a possible
    // step the default price gives a need of 0, an empty sheet and a locked button.
    const bool canEnhance = hero && !m_skill.IsEmpty() && Util::CanSkillEnhance(*hero, m_skill);
    const SkillPrice price = canEnhance ? PriceOf(*hero, m_skill, enhance) : SkillPrice();
    lbl_NeedPiece->text = Util::TextFormat("BASE_UI_HERO_CAMP_SKILL_ENHANCE_2", price.needed);
    lbl_Option->text =
        Util::Text(price.IsEnough() ? "BASE_UI_HERO_CAMP_SKILL_ENHANCE_4_1" : "BASE_UI_HERO_CAMP_SKILL_ENHANCE_4_2");
    sheet_AmountPiece->SetItems<PieceBlock>(price.held);
    SetUsable(btn_Enhance, price.IsEnough());
}
void GUI_SkillEnhancePopup::PieceBlock::OnUpdatedBlock(const ObjID& pieces) {
    itemSlot->Show(pieces);
    GUI_ItemSlot& slot = itemSlot->wrapper->SLOT();
    slot.SetCollider(true);
    // The handler runs long after this call, so it captures its own copy of pieces, which is only
    // a reference here.
    slot.BindButtonEvent({*this, [pieces, at = Ref(slot)] {
                              Util::OpenToolTip(pieces, at->object(), {.positionOffset = {0, 40}});
                          }});
}

void GUI_SkillEnhancePopup::OnClickSkill(SkillItemData& item) {
    // A skill that can't be enhanced only brings up a message; the earlier choice and its price
    // stay.
    if (!item.CanEnhance()) {
        return void(ToastMessage::Show(Util::Text("BASE_UI_HERO_CAMP_SKILL_ENHANCE_9")));
    }
    m_skill = item.SkillID;
    ShowAll();
}
void GUI_SkillEnhancePopup::OnClick_Enhance() {
    // Closes only if the detail popup did open, so a failed opening leaves the player here with
    // his choice.
    if (Open<GUI_SkillEnhanceDetailPopup>({.HeroID = m_param.heroID, .SkillID = m_skill})) Close();
}

static const Named<GUI_SkillEnhancePopup> s_named;

}  // namespace game

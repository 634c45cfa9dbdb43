/*
 * Shows a thing with the places that give it, and leaves for the place clicked. ShowAll fills one
 * sheet with two types of rows, shops first, and each type has its own click handler. Both
 * handlers give GotoRewardSource a callback that calls Leave, so the popup stays until that
 * callback runs. For the arena shop, m_goesToArena also remembers the click until the server's
 * answer arrives, and OnArenaEntered then opens the market.
 */
#include "ui/items/GUI_RewardGetInfoPopup.h"

#include "core/content/Defines.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_REWARD_GET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "engine/Named.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "ui/battles/GUI_GlobalPvPMarketWindow.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {

bool GUI_RewardGetInfoPopup::CanOpen(std::uint64_t contentID) {
    return contentID != 0 && !CLIENT_REWARD_GET_INFO::Instance().GetRewardGetDataList(contentID).empty();
}

void GUI_RewardGetInfoPopup::OnBuilt() {
    using Me = GUI_RewardGetInfoPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    m_closeButtons.emplace_back(m_btnOK);
    // Both handlers listen to the same event and differ in the row type they take, RewardSource or
    // ShopSource.
    BindSheetEvent(m_Sheet, eSheetEvent::ItemNotify, &Me::OnGoto);
    BindSheetEvent(m_Sheet, eSheetEvent::ItemNotify, &Me::OnGotoShop);
    ReceivePacket(&Me::OnArenaEntered);
}

void GUI_RewardGetInfoPopup::OnOpened(const Param&) {
    // Closes at once if the caller opened the popup without asking CanOpen and there is no source
    // to list.
    if (!CanOpen(m_param.ContentID)) Close();
}
void GUI_RewardGetInfoPopup::ShowAll() {
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(m_param.ContentID));
    // Both stay empty for other categories and for kinds without a table row. Elements are looked
    // up in the treasure table.
    std::string_view name, desc;
    if (ObjID::GetCategory(m_param.ContentID) == EnumCategory::Element) {
        if (const auto* const row = COMMON_TREASURE_INFO::Instance().GetDEFAULT(kind)) {
            name = row->Name, desc = row->NameDesc;
        }
    } else if (ObjID::GetCategory(m_param.ContentID) == EnumCategory::Item) {
        if (const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(kind)) name = row->Name, desc = row->NameDesc;
    }
    m_lblTargetName->text = Util::Text(name);
    m_lblTargetDesc->text = Util::Text(desc);
    m_itemSlot->SLOT().Make(ObjID(m_param.ContentID));
    m_itemSlot->SLOT().SetCount(false);

    RewardSources sources = FindRewardSources(m_param.ContentID);
    // SetItems has to come before AddItems: the first starts the list with the shops, the second
    // appends the other sources.
    m_Sheet->SetItems<ShopBlock>(std::move(sources.shop));
    m_Sheet->AddItems<Block>(std::move(sources.others));
}
void GUI_RewardGetInfoPopup::OnRefreshed(const Param&, bool) {
    m_Sheet->SetViewPositionToItemAt(0);
}

// Leaving for a source

void GUI_RewardGetInfoPopup::OnGoto(RewardSource& source) {
    // Set at each click on such a row, so choosing another source afterwards cancels an earlier
    // choice of the arena.
    m_goesToArena = source.kind == EnumRewardGetKind::ArenaShop;
    GotoRewardSource(source, [window = Ref(this)] {  // a question may keep this longer than the popup lives
        if (window) window->Leave();
    });
}
void GUI_RewardGetInfoPopup::OnGotoShop(ShopSource& source) {
    GotoRewardSource(source, [window = Ref(this)] {
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_STORE);
        if (window) window->Leave();
    });
}
void GUI_RewardGetInfoPopup::OnArenaEntered(const proto::GS_GLOBALPVP_ENTER_MAIN_ACK&) {
    // The exchange also clears the flag, so one click opens the market at most once.
    if (!std::exchange(m_goesToArena, false)) return;  // another window has asked
    Leave();
    // Opened only after Leave, which clears the window history and closes displays. In the other
    // order that would happen with the market already open.
    Open<GUI_GlobalPvPMarketWindow>();
}
void GUI_RewardGetInfoPopup::Leave() {
    HistoryManager::Instance().ClearUIStack();
    // The scene and the list are taken before Close, so the loop after it no longer reads members
    // of this popup.
    GUIScene* const scene = GuiScene();
    const std::vector<std::string> others = m_param.closeDisplays;
    Close();
    for (const std::string& id : others) scene->CloseDisplay(id);
}

// Rows

void GUI_RewardGetInfoPopup::Block::OnUpdatedBlock(const RewardSource& source) {
    Util::SpriteTo(m_sprIcon, source.icon);
    // Both labels get the name, but only one is shown, depending on whether the source has a
    // level.
    m_lblName->text = lblNameWithLevelUI->text = source.name;
    Show(m_lblName, !source.level);
    Show(lblNameWithLevelUI, source.level.has_value());
    Show(goLevelUI, source.level.has_value());
    if (source.level) Util::SetLevelUI(lblLevelUI, sprLevelUIBG, *source.level, Util::LevelPlate::Red);
    Show(m_goGradeParent, source.grade.has_value());
    for (int i = 0; i < static_cast<int>(m_listGOGrade.size()); ++i) {
        // A grade of 2 shows the marks at 0 and 1 and hides the one at 2. Without a grade all are
        // hidden, as is their parent.
        Show(m_listGOGrade[static_cast<std::size_t>(i)], i < source.grade.value_or(0));
    }
}
void GUI_RewardGetInfoPopup::ShopBlock::OnUpdatedBlock(const ShopSource& source) {
    using enum EnumRecruitGuideHero;
    const bool isHero = source.kind == EnumRewardGetKind::Shop_Hero;
    label_quantity->text = Util::Text("COMMON_UI_GLOBAL_BUTTON_SHOP");
    label_info->text = source.info;
    Util::SpriteTo(Sprite_Hero, source.portrait);
    // A row that isn't for a hero always has the button. A hero's row has it only if its guide is
    // neither None nor Chronicle_NoArrive.
    Show(Button_goto, !isHero || (source.recruitGuide != None && source.recruitGuide != Chronicle_NoArrive));
    Show(go_gem, isHero && source.recruitGuide == Gacha);
    Show(go_sale, isHero && source.recruitGuide == Shop);
    Show(go_shop, !isHero || source.recruitGuide == Shop);
}

static const Named<GUI_RewardGetInfoPopup> s_named;

}  // namespace game

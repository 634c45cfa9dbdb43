/*
 * Lets the player look through skins by type, put on one that he owns, find out where to get
 * another, and read the buffs that his skins give. The rows of tabs and skins are built afresh
 * from the tables and the player's data at each draw; m_at, with its type and KIND, decides which
 * of them is chosen. Arrive settles on a tab that exists before anything is drawn. ShowSkins and
 * ShowBuffs then each show or hide their own part, and LookAt fills in the details, the button and
 * the preview of the chosen skin. A click on a tab or a skin changes m_at and draws again.
 */
#include "ui/player/GUI_CustomizingWindow.h"

#include <algorithm>
#include <tuple>

#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "data/shown/BuffLines.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Layers.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/UserBaseData.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/Heroes.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/player/CommanderBuff.h"
#include "ui/player/CustomizingSource.h"
#include "ui/system/HistoryManager.h"
#include "world/graphics/GraphicSetting.h"
#include "world/sound/SoundManager.h"
#include "world/troops/TroopModel.h"

namespace game {

using enum EnumCustomizingType;
using Looks = COMMON_CUSTOMIZING_INFO;

std::string GUI_CustomizingWindow::MainTitle() const {
    return Util::Text("BASE_CUSTOMIZING_TITLE");
}

void GUI_CustomizingWindow::OnBuilt() {
    using Me = GUI_CustomizingWindow;
    TakeParam(m_at, &Me::Arrive);
    // The ids name the data that each method depends on. ShowSkins needs the marks as well,
    // because its rows carry them, while ShowBuffs shows no marks.
    Draws(&Me::ShowTabs, {ID::DATA_BASE_INFO_NEWMARK});
    Draws(&Me::ShowSkins,
          {ID::DATA_BASE_INFO_CUSTOMIZING, ID::DATA_BASE_INFO_COMMANDER_SKIN, ID::DATA_BASE_INFO_NEWMARK});
    Draws(&Me::ShowBuffs, {ID::DATA_BASE_INFO_CUSTOMIZING, ID::DATA_BASE_INFO_COMMANDER_SKIN});
    BindSheetEvent(m_sheetMenu, eSheetEvent::ItemClicked, &Me::OnClickTab);
    BindSheetEvent(skins->m_sheetCustomizing, eSheetEvent::ItemClicked, &Me::OnClickSkin);
    BindControlEvent(skins->m_btnConfirm, &Me::OnClickConfirm);
    // Both buttons share one handler, which looks up anew whether the skin is owned instead of
    // relying on which button was pressed.
    BindControlEvent(skins->m_btnHowToGet, &Me::OnClickConfirm);
    BindControlEvent(buffs->m_btnSwitchList, &Me::OnClickSwitch);
    Every(500ms, &Me::PassTime);
}
void GUI_CustomizingWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
    if (!GameFlow::IsAt(StageType::StageField)) GraphicSetting::ShowFieldLook();  // the models are made for it
}
void GUI_CustomizingWindow::OnClosed(bool) {
    // Counterpart of the call in OnOpened, under the same test, so at StageField neither call
    // touches the graphics settings.
    if (!GameFlow::IsAt(StageType::StageField)) GraphicSetting::RefreshStageSetting();
}

// Tabs

static std::vector<GUI_CustomizingWindow::TabRow> TabsOf(EnumCustomizingType chosen) {
    // A tab counts as new as soon as one skin of its group has a mark. Marks are looked up by KIND
    // and type together.
    const auto isNew = [](EnumCustomizingType type) {
        return std::ranges::any_of(Looks::Instance().GetCustomizingGroup(type), [&](const auto& look) {
            return User::NewMarkContainer().GetData(EnumNewMark::Customizing, look.KIND, static_cast<int>(type)) !=
                   nullptr;
        });
    };
    std::vector<const CLIENT_CUSTOMIZING_INFO::tagTAB*> rows;
    for (const auto& row : CLIENT_CUSTOMIZING_INFO::Instance().GetTAB()) {
        if (row.Tab_Visible) rows.push_back(&row);
    }
    // The type breaks ties, since this sort does not keep the order of equal rows. Rows with (sort
    // number, type) of (2, 1), (1, 5) and (1, 3) come out as (1, 3), (1, 5), (2, 1).
    std::ranges::sort(rows, {}, [](const auto* row) { return std::tuple(row->Tab_SortNum, row->CustomizingType); });
    std::vector<GUI_CustomizingWindow::TabRow> tabs;
    for (const auto* const row : rows) {
        tabs.push_back({.type = row->CustomizingType,
                        .title = row->Tab_TitleText,
                        .icon = row->Tab_SpriteKey,
                        .isNew = isNew(row->CustomizingType),
                        .isChosen = row->CustomizingType == chosen});
    }
    return tabs;
}
// If the wanted tab isn't there, opens that of the base's skins, or else the first one.
void GUI_CustomizingWindow::Arrive() {
    // Forgetting the last skin seen makes LookAt treat the next one as new, so its preview is
    // built and the list scrolls to it even if it is the same skin as before.
    m_seen = {};
    m_isBySkin = false;
    const auto tabs = TabsOf(None);
    const auto isThere = [&](EnumCustomizingType type) { return std::ranges::count(tabs, type, &TabRow::type) > 0; };
    if (isThere(m_at.CustomizingType)) return;
    // Replaces the whole param, so a KIND that was wanted for the other tab is dropped too. The
    // test for an empty list comes before front(), which needs at least one row. With no visible
    // tab IsleSkin is set all the same, and IsPage then hides both pages.
    m_at = {isThere(IsleSkin) || tabs.empty() ? IsleSkin : tabs.front().type};
}
void GUI_CustomizingWindow::ShowTabs() {
    auto tabs = TabsOf(m_at.CustomizingType);
    // Worked out before the rows are moved into the sheet, because the vector cannot be searched
    // afterwards.
    const auto chosen = std::ranges::find(tabs, true, &TabRow::isChosen) - tabs.begin();
    m_sheetMenu->ShowItems<TabBlock>(std::move(tabs), &TabRow::type);
    m_sheetMenu->SetViewPositionToItemAt(static_cast<int>(chosen), EnumScrollMode::Instant, EnumScrollPlace::Inside);
}
void GUI_CustomizingWindow::TabBlock::OnInitialized() {
    m_btnBlockSelf->allowOnClickEventWhenDisabled = true;  // all tabs but the chosen one only look disabled
    m_interactionButtons = {m_btnBlockSelf};
}
void GUI_CustomizingWindow::TabBlock::OnUpdatedBlock(const TabRow& tab) {
    m_lblTitle->text = Util::Text(tab.title);
    Util::SpriteTo(m_sprImageBack, tab.icon);
    Show(m_goNewMark, tab.isNew);
    SetUsable(m_btnBlockSelf, tab.isChosen);
}
void GUI_CustomizingWindow::OnClickTab(TabRow& tab) {
    // Without this, a click on the open tab would drop the chosen KIND and set the buff page back
    // to its sums.
    if (tab.isChosen) return;
    m_at = {tab.type};
    Arrive();
    Refresh();
}
// A tab has one UI_Type, so this holds for at most one page. It is false for a tab that is hidden
// or not in the table, and then neither page shows.
static bool IsPage(EnumCustomizingType tab, EnumCustomizing_UIType page) {
    const auto* const row = CLIENT_CUSTOMIZING_INFO::Instance().GetTAB(tab);
    return row && row->Tab_Visible && row->UI_Type == static_cast<int>(page);
}

// Skins: first the worn one, then the others that the player owns, then the rest. No skin for marches counts as worn.

static std::vector<GUI_CustomizingWindow::Skin> SkinsOf(EnumCustomizingType type) {
    std::vector<GUI_CustomizingWindow::Skin> skins;
    for (const auto& look : Looks::Instance().GetCustomizingGroup(type)) {
        const auto own = User::CustomizingContainer().FindCustomizing(look.KIND);
        const auto mark = User::NewMarkContainer().GetData(EnumNewMark::Customizing, look.KIND, static_cast<int>(type));
        skins.push_back({.kind = look.KIND,
                         .type = type,
                         .isOwn = own || look.KIND == Looks::Instance().GetDefaultSkinKIND(type),
                         .isWorn = User::CommanderSkinContainer().FindSkinKIND(type) == look.KIND,
                         .endTime = own ? own->EndTime : 0,
                         .newMark = mark ? mark->MyObjID : ObjID()});
    }
    // False sorts before true, so each flag is negated to put the skins that have it first. With
    // 11 not owned, 12 owned and 13 worn, the order is 13, 12, 11. For TroopSkin the first part is
    // true for all rows, which leaves ownership and then KIND to decide.
    std::ranges::sort(skins, {}, [&](const auto& skin) {
        return std::tuple(type == TroopSkin || !skin.isWorn, !skin.isOwn, skin.kind);
    });
    return skins;
}
void GUI_CustomizingWindow::ShowSkins() {
    const bool isOn = IsPage(m_at.CustomizingType, EnumCustomizing_UIType::SkinView);
    Show(&skins.object(), isOn);
    // The model view is kept by the manager for this window, so it is ended explicitly when the
    // tab has no skin page.
    if (!isOn) return GUI_ModelViewManager::DestroyModelView(*this);
    auto rows = SkinsOf(m_at.CustomizingType);
    auto chosen = std::ranges::find(rows, m_at.KIND, &Skin::kind);
    // After a change of tab no KIND is wanted yet, so the first row is taken, which is the worn
    // skin if there is one and the type is not TroopSkin. If the group is empty, begin() equals
    // end() and nothing is chosen.
    if (chosen == rows.end()) chosen = rows.begin();
    std::optional<Skin> shown;
    if (chosen != rows.end()) {
        chosen->isChosen = true;
        // A copy, because the rows are moved into the sheet before LookAt needs the skin. LookAt
        // has to run after that move, since it searches the sheet for the chosen row.
        shown = *chosen;
    }
    skins->m_sheetCustomizing->ShowItems<SkinBlock>(std::move(rows), &Skin::kind);
    if (shown) LookAt(*shown);
}
void GUI_CustomizingWindow::SkinBlock::OnUpdatedBlock(const Skin& skin) {
    const auto* const look = Looks::Instance().GetTABLE(skin.kind);
    const bool isModel = skin.type == IsleSkin || skin.type == TroopSkin, isFrame = skin.type == TalkBoxSkin;
    Show(m_sprSkinIcon, isModel);
    Show(m_sprFrameIcon, isFrame);
    Util::SpriteTo(isFrame ? m_sprFrameIcon : m_sprSkinIcon, look->SpritePortraitKey);
    // An end time of 0 means unlimited and must not count as past, hence the first test. Until the
    // player's data changes, an expired skin is still in the container and is drawn as locked.
    const bool isOver = skin.endTime > 0 && RealTimer::IsPastTime(skin.endTime);  // the server will take the skin away
    m_lblTime->text = skin.endTime > 0 ? Util::RealTimeSpanToDigitalString(skin.endTime)
                                       : Util::Text("COMMON_UI_CUSTOMIZING_UNLIMITED");
    // The two conditions are exact opposites, so a row shows either its time or the lock.
    Show(m_lblTime, skin.isOwn && !isOver);
    Show(m_sprLock, !skin.isOwn || isOver);
    Show(m_sprSelect, skin.isChosen);
    Show(m_goUsing, skin.isWorn && skin.type != TroopSkin);
    Show(m_goNewMark, !skin.newMark.IsEmpty());
}
// Runs every half second, so the remaining time counts down and an expired skin gets its lock
// without new data. It redraws the rows in view from what they already hold; their order and
// ownership change only with ShowSkins.
void GUI_CustomizingWindow::PassTime() {
    skins->m_sheetCustomizing->UpdateItemsInViewport();
}
void GUI_CustomizingWindow::OnClickSkin(Skin& skin) {
    m_at.KIND = skin.kind;
    // The choice is stored in the rows themselves, so they are built again to move the mark.
    // LookAt then follows from there.
    ShowSkins();
}

// Runs at each draw of the list, also when only data has changed. Text and button are therefore
// always brought up to date, while the preview, the scrolling and the request wait for a real
// change.
void GUI_CustomizingWindow::LookAt(const Skin& skin) {
    // Makes a choice that ShowSkins fell back to the stored one, so that OnClickConfirm and the
    // history entry refer to the skin on screen.
    m_at.KIND = skin.kind;
    ShowDetail(skin);
    ShowAction(skin);
    const std::pair now{skin.kind, skin.isWorn};  // a skin that is put on moves to the top
    // Stores the new pair and compares the old one with it. Going from {12, false} to {12, true},
    // when skin 12 is put on, continues below; a further draw with {12, true} stops here.
    if (std::exchange(m_seen, now) == now) return;
    ShowPreview(skin);
    skins->m_sheetCustomizing->SetViewPositionToItemAt(
        skins->m_sheetCustomizing->FindItemIndexByData<Skin>([](const Skin& row) { return row.isChosen; }),
        EnumScrollMode::Instant, EnumScrollPlace::Inside);
    // Once the mark is gone the list is drawn again, but m_seen already holds this skin by then,
    // so the request is not repeated.
    if (!skin.newMark.IsEmpty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(skin.newMark);
}

static std::string BuffTexts(List<ObjID> buffs, std::string_view textKey) {
    // Returning nothing here keeps the heading from textKey out of the text when a skin has no
    // buffs of this sort.
    if (buffs.empty()) return {};
    std::string lines;
    for (const ObjID& buff : buffs) {
        const auto kind = static_cast<std::int64_t>(buff.KIND());
        lines += Util::BuffFullString(COMMON_BUFF_INFO::Instance().GetBuffTable(kind)) + "\n";
    }
    return Util::TextFormat(textKey, lines);
}
void GUI_CustomizingWindow::ShowDetail(const Skin& skin) {
    const auto& look = *Looks::Instance().GetTABLE(skin.kind);
    skins->m_lblCustomizingName->text = Util::Text(look.Name);
    skins->m_lblCustomizingDesc->text = Util::Text(look.NameDesc);
    skins->m_lblCustomizingBuff->text = BuffTexts(look.PassiveBuff, "COMMON_UI_CUSTOMIZING_BUFF_PASSIVE") +
                                        BuffTexts(look.ActiveBuff, "COMMON_UI_CUSTOMIZING_BUFF_ACTIVE");
}
// Offers to put the skin on, or to find out where to get it. Skins for marches are chosen when a march leaves.
void GUI_CustomizingWindow::ShowAction(const Skin& skin) {
    const bool isToCome = Looks::Instance().GetTABLE(skin.kind)->ComingSoon, isOfMarches = skin.type == TroopSkin;
    // In each case just one of the notice and the two buttons shows. A skin still to come gets the
    // notice even if it is owned; otherwise an owned skin for marches gets the notice with the
    // guide, other owned skins get the confirm button, and the rest get the button that tells
    // where to get them.
    Show(skins->m_goComingSoon, isToCome || (skin.isOwn && isOfMarches));
    skins->m_lblComingSoon->text =
        Util::Text(isToCome ? "COMMON_UI_CUSTOMIZING_COMINGSOON" : "COMMON_UI_CUSTOMIZING_TROOPSKIN_GUIDE");
    Show(skins->m_btnConfirm, !isToCome && skin.isOwn && !isOfMarches);
    SetUsable(skins->m_btnConfirm, !skin.isWorn);
    skins->m_lblConfirm->text = Util::Text("COMMON_UI_CUSTOMIZING_CHANGE");
    Show(skins->m_btnHowToGet, !isToCome && !skin.isOwn);
    // Affects only the wording on the button; a click does the same either way.
    const bool isForGood =
        COMMON_ITEM_INFO::Instance().GetItemCustomizing(static_cast<std::uint64_t>(skin.kind), true) != nullptr;
    skins->m_lblHowToGet->text =
        Util::Text(isForGood ? "COMMON_UI_CUSTOMIZING_HOW_TO_GET_FOREVER" : "COMMON_UI_CUSTOMIZING_HOW_TO_GET");
}

void GUI_CustomizingWindow::ShowPreview(const Skin& skin) {
    const auto& look = *Looks::Instance().GetTABLE(skin.kind);
    const bool isModel = skin.type == IsleSkin || skin.type == TroopSkin;
    Show(skins->m_goPreviewIsleSkin, isModel);
    Show(&skins->talkBox.object(), skin.type == TalkBoxSkin);
    // A talk box or a type without a preview has no use for a model, so one left from an earlier
    // skin is removed before the new preview is set up.
    if (!isModel) GUI_ModelViewManager::DestroyModelView(*this);
    if (isModel) {
        Util::SpriteTo(skins->m_sprIsleSkin, look.SpritePortraitKey);
        ShowModel(skin);
    } else if (skin.type == TalkBoxSkin) {
        // The talk box is drawn from AssetName, while its row in the list uses SpritePortraitKey.
        ShowTalkBox(look.AssetName);
    } else {
        QDebug::LogError("There is no preview yet of skin {0}", skin.kind);
    }
}
void GUI_CustomizingWindow::ShowModel(const Skin& skin) {
    GUI_ModelView* const view = GUI_ModelViewManager::LoadFromQDT(*this, ObjID(EnumCategory::Customizing, skin.kind));
    if (!view) return;
    if (SceneObject* const ground = view->object().find("field_building_groundmask")) ground->setActive(false);
    // What follows is for marches only: their troops have to be given the skin, and the camera is
    // set up for them. Other models keep the camera as the view supplies it.
    if (skin.type != TroopSkin) return;
    for (auto* const troop : view->Model().getAll<TroopModelController>(true)) troop->InitTroopController(skin.kind);
    Camera& camera = view->ModelCamera();
    // A camera draws only the layers in its mask, so a part of the troops on a layer that is not
    // listed here would not be seen.
    camera.cullingMask = layerMask({"UI_Model", "C1", "C1_LOD1", "C1_LOD2", "C3", "Unit"});
    camera.fieldOfView = 45;
    camera.object().localPosition = {-927, 1254, 153};
}
// Fills the sample with the player's own level, guild, name and portrait, so he sees the skin as
// it would look on him.
void GUI_CustomizingWindow::ShowTalkBox(std::string_view spriteKey) {
    const TalkBox& box = *skins->talkBox;
    Util::SpriteTo(box.m_sprTalkBoxSkin, spriteKey);
    Util::SetLevelUI(box.m_lblTalkBoxLevel, box.m_sprTalkBoxLevelBG, User::UserLevel());
    box.m_lblTalkBoxName->text = Util::GetTextGuildName(MyGuild::BaseInfo().GuildNick, User::UserName());
    Util::SetPortraitRound(box.m_sprTalkBoxPortrait, box.m_CustomPortrait, User::UserBaseData().GetUsingPortraitID());
}

void GUI_CustomizingWindow::OnClickConfirm() {
    const auto* const look = Looks::Instance().GetTABLE(m_at.KIND);
    const auto rows = SkinsOf(m_at.CustomizingType);
    const auto chosen = std::ranges::find(rows, m_at.KIND, &Skin::kind);
    // The rows are built anew at the click, so a skin that is no longer in the table or in this
    // group ends the click here.
    if (!look || chosen == rows.end()) return;
    if (chosen->isOwn && !chosen->isWorn) {
        // Nothing is drawn at this point. The list changes when the data on the worn skin does,
        // since ShowSkins is tied to it in OnBuilt.
        AskOnceFor<proto::GS_COMMANDER_SKIN_SELECT_ACK>(static_cast<std::uint64_t>(look->KIND),
                                                        SendHandle::SendGS_COMMANDER_SKIN_SELECT_REQ,
                                                        static_cast<std::int32_t>(look->KIND));
        return;
    }
    GotoCustomizingSource(*look, [this](const OpenSource& open) {
        // If the source does not open, this window stays and no history entry is made. Otherwise
        // m_at goes into the history, so going back finds the same tab and skin.
        if (!open()) return;
        HistoryManager::Instance().Push_History<GUI_CustomizingWindow>(m_at);
        Close();  // last, so that the title bar of both windows stays
    });
}

// Buffs of the skins

static BuffValue SumOfSkins(const BuffQuery& query) {
    return User::CUserBuffManager().GetBuffValue(
        query, [](const BuffSource& source) { return source.contributor == eBuffContributor::CustomizingPassive; });
}
void GUI_CustomizingWindow::ShowBuffs() {
    const bool isOn = IsPage(m_at.CustomizingType, EnumCustomizing_UIType::BuffList);
    Show(&buffs.object(), isOn);
    if (!isOn) return;
    // The button names the list that a click leads to, not the one on screen.
    buffs->m_lblSwitchList->text =
        Util::Text(m_isBySkin ? "COMMON_UI_CUSTOMIZING_TAB_BUFF_ALL" : "COMMON_UI_CUSTOMIZING_BUFF_DETAIL");
    Show(buffs->m_sheetBuff, !m_isBySkin);
    Show(buffs->m_sheetBuffBySkin, m_isBySkin);

    std::vector<BuffLine> sums;
    for (const auto& row : CLIENT_CDR_BUFF_INFO::Instance().GetTABLE()) {
        // A row that is not meant for this window yields a default CommanderBuff, which the test
        // for isEmpty then drops along with the sums that come to nothing.
        const CommanderBuff buff = row.UseCustomizingUI ? CommanderBuffOf(row, &SumOfSkins) : CommanderBuff();
        if (!buff.isEmpty) sums.push_back({buff.name, buff.value});
    }
    buffs->m_sheetBuff->SetItems<BuffBlock>(std::move(sums));
    buffs->m_sheetBuff->SetViewPositionToItemAt(0);

    std::vector<SkinBuff> bySkin;
    for (const std::int64_t kind : User::CustomizingContainer().GetPassiveBuffSkinList()) {
        const auto* const look = Looks::Instance().GetTABLE(kind);
        // One row for each buff, so a skin with three passive buffs is listed three times. A skin
        // without a table row adds none.
        for (const ObjID& buff : look ? look->PassiveBuff : List<ObjID>()) {
            bySkin.push_back({kind, static_cast<std::int64_t>(buff.KIND())});
        }
    }
    buffs->m_sheetBuffBySkin->SetItems<SkinBuffBlock>(std::move(bySkin));
    buffs->m_sheetBuffBySkin->SetViewPositionToItemAt(0);
}
void GUI_CustomizingWindow::OnClickSwitch() {
    m_isBySkin = !m_isBySkin;
    ShowBuffs();
}
void GUI_CustomizingWindow::BuffBlock::OnUpdatedBlock(const BuffLine& line) {
    m_lblName->text = line.name;
    m_lblValue->text = line.value;
}
void GUI_CustomizingWindow::SkinBuffBlock::OnUpdatedBlock(const SkinBuff& row) {
    const auto own = User::CustomizingContainer().FindCustomizing(row.skin);
    const auto [name, value] = Util::BuffToString(COMMON_BUFF_INFO::Instance().GetBuffTable(row.buff));
    lblName->text = Util::Text(Looks::Instance().GetTABLE(row.skin)->Name);
    // Tells only whether there is a limit, again with an end time of 0 for none. No time counts
    // down here, so PassTime leaves this list alone.
    lblPeriod->text =
        Util::Text(own && own->EndTime > 0 ? "COMMON_UI_CUSTOMIZING_LIMITED" : "COMMON_UI_CUSTOMIZING_UNLIMITED");
    lblBuffName->text = name;
    lblBuffValue->text = value;
}

// Nothing refers to this object by name; its use lies in being constructed when the program
// starts, so it is not to be dropped as unused.
static const Named<GUI_CustomizingWindow> s_named;

}  // namespace game

/*
 * Lets the player pick a troop skin and sends the pick on when he confirms. m_param.worn stays as
 * it was on opening, while m_chosen follows the taps; ShowSkins compares both with each skin to
 * mark the rows. A tap changes only m_chosen and rebuilds the list. Confirming raises the choice
 * as an event and closes the popup, so closing it any other way changes nothing. ShowSkinBuff
 * stands apart from the class because other windows show the same two labels.
 */
#include "ui/troops/GUI_SkinTroopsPopup.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/heroes/CustomizingContainer.h"

namespace game {

void GUI_SkinTroopsPopup::OnBuilt() {
    using Me = GUI_SkinTroopsPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowSkins, {ID::DATA_BASE_INFO_CUSTOMIZING});
    BindSheetEvent(m_sheetSkins, eSheetEvent::ItemClicked, &Me::OnClickSkin);
    BindControlEvent(btn_Confirm, &Me::OnClickConfirm);
    Every(1s, &Me::Tick);
}
void GUI_SkinTroopsPopup::Begin() {
    m_chosen = m_param.worn;
}
void GUI_SkinTroopsPopup::OnRefreshed(const Param&, bool) {
    const auto isWorn = [](const ItemData& skin) { return skin.isWorn; };
    // The list scrolls to the worn skin. If none is found, an index below zero becomes 0 and the
    // list starts at its top.
    m_sheetSkins->SetViewPositionToItemAt(std::max(m_sheetSkins->FindItemIndexByData<ItemData>(isWorn), 0));
}

void GUI_SkinTroopsPopup::ShowSkins() {
    const auto& skins = User::CustomizingContainer();
    // The worn kind is exempt from this check, so it stays chosen even when the container has no
    // entry for it.
    if (m_chosen != m_param.worn && !skins.FindCustomizing(m_chosen)) {  // the skin has expired
        m_chosen = COMMON_CUSTOMIZING_INFO::DEFAULT_TROOPSKIN_KIND;
    }
    std::vector<ItemData> rows;
    for (const auto& skin : skins.FindCustomizings(EnumCustomizingType::TroopSkin)) {
        const auto kind = static_cast<std::int32_t>(skin->Kind());
        rows.push_back({kind, kind == m_param.worn, kind == m_chosen, skin->EndTime});
    }
    m_sheetSkins->SetItems<Block>(std::move(rows));
}
void GUI_SkinTroopsPopup::Tick() {  // updates how long the skins last
    m_sheetSkins->UpdateItemsInViewport();
}
void GUI_SkinTroopsPopup::OnClickSkin(ItemData& skin) {
    m_chosen = skin.kind;
    // All rows are built again, as the skin chosen before must lose its mark too.
    ShowSkins();
}
void GUI_SkinTroopsPopup::OnClickConfirm() {
    Raise(SQUAD_SKIN_UI_UPDATE{m_chosen});
    Close();
}

void GUI_SkinTroopsPopup::Block::OnUpdatedBlock(const ItemData& skin) {
    const auto* const row = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(skin.kind);
    if (row) Util::SpriteTo(m_SprSkinIcon, row->SpritePortraitKey);
    Show(m_goIsEquip, skin.isWorn);
    Show(m_goSelected, skin.isChosen);
    ShowSkinBuff(skin.kind, m_lblBuffName, m_lblBuffValue);
    Show(m_lblRemainedTime, skin.endTime >= 0);
    // An end time of 0 shows the text for unlimited, and a negative one hides the label. A skin
    // that ended 3 seconds ago gives -3 seconds, which is raised to zero below.
    const TimeSpan left = RealTimer::ToUtcTimeFrom(skin.endTime) - RealTimer::UtcNow();
    m_lblRemainedTime->text = skin.endTime == 0 ? Util::Text("COMMON_UI_CUSTOMIZING_UNLIMITED")
                                                : Util::TimeSpanToDigitalString(std::max(left, TimeSpan()));
}

void ShowSkinBuff(std::int64_t skinKind, Label* name, Label* value) {
    const auto* const row = COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(skinKind);
    // Only the first active buff is shown. The row and its list are tested before element 0 is
    // read.
    const IQDTBuff* const buff =
        row && !row->ActiveBuff.empty()
            ? COMMON_BUFF_INFO::Instance().GetTABLE(static_cast<std::int64_t>(row->ActiveBuff[0].KIND()))
            : nullptr;
    Show(name, buff != nullptr);
    Show(value, buff != nullptr);
    if (!buff) return;
    name->text = Util::BuffTitleString(buff);
    value->text = Util::BuffValueToString(buff);
}

static const Named<GUI_SkinTroopsPopup> s_named;

}  // namespace game

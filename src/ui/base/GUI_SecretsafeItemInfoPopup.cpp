/*
 * Shows one treasure element with its level and its progress to the next, and can lead on to where
 * it is obtained. ShowElement draws the fixed part from the parameter, while ShowProgress looks up
 * the player's present state through Current and draws again when the items change. The reward
 * popup opens only while the treasure's own window is open beneath.
 */
#include "ui/base/GUI_SecretsafeItemInfoPopup.h"

#include <algorithm>

#include "data/shown/FontColor.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_SecretsafeItemInfoPopup::OnBuilt() {
    using Me = GUI_SecretsafeItemInfoPopup;
    NeedParam(m_param);
    Draws(&Me::ShowElement);
    // Kept apart from ShowElement so that a change in the items redraws only the level and the
    // progress.
    Draws(&Me::ShowProgress, {ID::DATA_BASE_INFO_ITEM});
    BindControlEvent(m_btnOK, &Me::OnClickOK);
    BindControlEvent(m_btnRewardGet, &Me::OnClickRewardGet);
}
void GUI_SecretsafeItemInfoPopup::ShowElement() {
    // An empty element names nothing to look up, so the popup closes before any widget is filled.
    if (m_param.element.IsEmpty()) return Close();
    Show(m_btnRewardGet, GUI_RewardGetInfoPopup::CanOpen(m_param.element.ContentID()));
    const auto* const row =
        COMMON_TREASURE_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(m_param.element.KIND()));
    if (!row) return;
    m_lblName->text = Util::Text(row->Name);
    m_lblItemDesc->text = Util::Text(row->NameDesc);
    Util::SpriteTo(m_sprItem, row->PortraitSpriteKey);
}

// The element with the progress that the player has made by now.
static ObjID Current(const ObjID& element) {
    // Searches the elements of each treasure by kind and returns a copy of the first match. The
    // parameter may hold older progress, so it is used only when no treasure has the element.
    for (const auto& treasure : User::InventoryContainer().GetTreasures()) {
        const auto found = std::ranges::find(treasure->Elements, element.KIND(), &ObjID::KIND);
        if (found != treasure->Elements.end()) return *found;
    }
    return element;
}
void GUI_SecretsafeItemInfoPopup::ShowProgress() {
    const ObjID element = Current(m_param.element);
    // Value2 of an element is its level, and Value1 is the experience gained within it.
    const std::int64_t level = element.Value2();
    const auto* const row =
        COMMON_TREASURE_INFO::Instance().GetELEMENT(static_cast<std::int64_t>(element.KIND()), level);
    // A level below 1 is shown like a locked element, even if the caller didn't mark it so.
    const bool isGray = m_param.isLocked || level < 1;
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, level);
    for (Label* const label : {m_lblName.get(), lblLevelUI.get()}) {
        Util::LabelColorTo(label, isGray ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    }
    sprLevelUIBG->grayscale = m_sprItem->grayscale = isGray;
    // Experience is capped at what the level needs: 150 of 120 is shown as 120 / 120. Without a
    // table row the need is 0.
    const std::int64_t most = row ? row->EXPMAX : 0, exp = std::min(element.Value1(), most);
    // 30 of 120 gives 0.25. If the level needs nothing, the bar is full, which also avoids
    // dividing by zero.
    m_barItemPoint->value = most > 0 ? static_cast<float>(exp) / static_cast<float>(most) : 1;
    m_lblItemPoint->text = std::to_string(exp) + " / " + std::to_string(most);
}
void GUI_SecretsafeItemInfoPopup::OnClickRewardGet() {
    const auto* const window = GuiScene()->GetDisplay<GUI_SecretsafeItemInfoWindow>();
    // The window must be open because its ID is passed on below, along with that of this popup.
    if (!window || !window->IsOpened()) return;
    Open<GUI_RewardGetInfoPopup>({m_param.element.ContentID(), {PrefabID(), window->PrefabID()}});
}

static const Named<GUI_SecretsafeItemInfoPopup> s_named;

}  // namespace game

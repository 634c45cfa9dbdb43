/*
 * Draws the sockets of one category of units. ShowSockets takes the number of sockets from the
 * table, switches off the views beyond it and has the others call Show, which looks up the
 * player's socket and draws its buff or the lock. ShowCount writes the progress and can also be
 * called alone.
 */
#include "ui/troops/SocketSlot.h"

#include "data/local/LocalData.h"
#include "data/rows/IQDT.h"
#include "data/shown/BuffText.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_UNIT_SOCKET_INFO.h"
#include "model/User.h"
#include "model/troops/UnitFigures.h"
#include "model/troops/UnitSocketContainer.h"
#include "model/troops/UnitStatContainer.h"
#include "ui/controls/UIEffect.h"

namespace game {

void SocketSlot::Show(EnumCategory units, int slotNumber) {
    const auto socket = User::UnitSocketContainer().GetSocket(units, slotNumber);
    // A closed socket counts as kind 0, so the background, colour and buff lookups below need no
    // case of their own.
    const std::int64_t kind = socket ? socket->SocketKind : 0;
    m_isOpen = socket != nullptr;
    m_isUnlocking = false;
    game::Show(go_Lock, !m_isOpen);
    game::Show(go_Buff, m_isOpen);

    const std::string_view background = Util::GetUnitSocketBGSpriteKey(kind);
    game::Show(spr_BG, !background.empty());
    Util::SpriteTo(spr_BG, background);
    const auto color = Util::HexStringToColor(Util::GetUnitSocketEffectColor(kind));
    for (Sprite* const sprite : {spr_Effct.get(), spr_Light.get()}) sprite->color = color.value_or(Color(1));

    ShowCount(units, slotNumber);

    const IQDTBuff* const buff = UnitSocketContainer::GetSocketBuffData(kind);
    // Cleared before the return, or a view that showed a buff earlier would keep its texts.
    lbl_BuffName->text = lbl_BuffValue->text = "";
    if (!buff) return;
    Util::SpriteTo(spr_Icon, buff->GetSpriteKey());
    lbl_BuffName->text = Util::TextFormat("COMMON_SOCKET_BUFF_NAME", Util::Text(buff->GetName()));
    lbl_BuffValue->text = Util::TextFormat("COMMON_SOCKET_BUFF_VALUE", Util::BuffValueToString(buff));
    if (LocalData::ShowMissionKind) lbl_BuffValue->text += "(KIND : " + std::to_string(kind) + ")";
}

void SocketSlot::ShowCount(EnumCategory units, int slotNumber) {
    const auto reached = User::UnitStatContainer().GetTotalEnhanceLV(units);
    const int needed = UnitSocketContainer::GetRequirement_EnhanceCount(units, slotNumber);
    lbl_Enhance->text = std::to_string(reached) + "/" + std::to_string(needed);
    lbl_Count->text = Util::TextFormat("COMMON_SOCKET_BUFF_OPEN_TERMS", reached, needed);
}

void SocketSlot::PlayUnlockEffect() {
    m_isUnlocking = true;
    // An effect that is still playing is replaced, so that two quick calls don't pile up.
    if (m_effect) destroy(*m_effect);
    m_effect = Util::UIEffectTo("FX_UI_SLOT_UNIT_SOCKET", go_EffectRoot);
    if (m_effect) destroy(*m_effect, kUnlockSeconds);
}

void ShowSockets(const BoundGroups<SocketSlot>& slots, EnumCategory units) {
    int count = 0;
    // The highest slot number counts, not the number of rows. With 3, the views 0 to 2 show the
    // slots 1 to 3 and the rest are off; a category without rows shows none.
    for (const auto& row : COMMON_UNIT_SOCKET_INFO::Instance().GetSLOTTABLE()) {
        if (row.UnitType == units) count = std::max<int>(count, row.SlotNum);
    }
    for (int i = 0; i < static_cast<int>(slots.size()); ++i) {
        const auto place = static_cast<std::size_t>(i);
        slots.objectAt(place).setActive(i < count);
        if (i < count) slots[place].Show(units, i + 1);
    }
}

}  // namespace game

/*
 * Announces one treasure element from the list of first-time alarms and strikes it off when
 * closed. OnOpened takes the first entry and keeps its kind, ShowElement draws the name and
 * picture from the table, and OnClosed erases that kind so the next opening moves on.
 */
#include "ui/base/GUI_SecretsafeGet.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"

namespace game {

static constexpr std::string_view kStart = "gui_secretsafeget_start";

static const COMMON_TREASURE_INFO::tagDEFAULT* RowOf(std::uint64_t element) {
    return COMMON_TREASURE_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(element));
}
void GUI_SecretsafeGet::OnOpened(const Param&) {
    const auto& news = User::InventoryContainer().TreasureFirstGetAlarms;
    m_kind = news.empty() ? 0 : news.begin()->first;
    // An element without a table row has nothing to show. OnClosed erases its alarm too, so it
    // doesn't hold up those behind it.
    if (!RowOf(m_kind)) return Close();
    animator->play(kStart, 0, 0.1f);
}
void GUI_SecretsafeGet::OnClosed(bool) {
    animator->play(kStart, 0, 0.1f);  // its first pose, for the next time
    // Erasing by kind does no harm when the list was empty, as a missing key is ignored.
    User::InventoryContainer().TreasureFirstGetAlarms.erase(m_kind);
}
void GUI_SecretsafeGet::ShowElement() {
    const auto* const row = RowOf(m_kind);
    if (!row) return;
    m_lblName->text = Util::Text(row->Name);
    Util::SpriteTo(m_sprElement, row->PortraitSpriteKey);
}

static const Named<GUI_SecretsafeGet> s_named;

}  // namespace game

#include "ui/messages/GUI_HelpInfoPopup.h"

#include "data/FontColor.h"
#include "data/LocalizedSprite.h"
#include "data/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "ui/GUIScene.h"

namespace game {

void GUI_HelpInfoPopup::HelpSubUI::Set(const ItemData& entry) const {
    root->localPosition = {0, static_cast<float>(entry.FiexibleRootUpValue), 0};
    Util::SpriteTo(sprIcon, entry.SpriteKey);
    lblSubTitle->text = Util::MakeLabelColorBBCodeText(entry.SubTitle, FONT_COLOR::ORANGE_1);
    lblDesc->text = entry.Desc;
    sprInner->updateAnchors();
    sprInnerBG->updateAnchors();
}
void GUI_HelpInfoPopup::HelpSubUI::Measure(ItemData& entry) const {
    Set(entry);
    std::optional<Bounds> taken;
    for (const Widget* widget : root->getAll<Widget>()) {
        for (const Vec3& corner : widget->worldCorners()) {
            if (!taken) taken = Bounds{root->toLocal(corner), {}};
            taken->grow(root->toLocal(corner));
        }
    }
    if (!taken) return;
    entry.FiexibleHeight = static_cast<int>(taken->size.y);
    entry.FiexibleRootUpValue = -static_cast<int>(taken->center.y);
}

void GUI_HelpInfoPopup::Open(std::int64_t KIND) {
    if (KIND != 0 && CLIENT_HELP_POPUP_INFO::Instance().GetDEFAULT(KIND)) game::Open<GUI_HelpInfoPopup>({.KIND = KIND});
}
void GUI_HelpInfoPopup::OnOpened(const Param& param) {
    PopupDisplay::OnOpened(param);
    m_kind = param.Get<PARAM>().KIND;
    if (m_kind == 0) Close();
}

void GUI_HelpInfoPopup::OnRefreshed(const Param&, bool) {
    const auto& table = CLIENT_HELP_POPUP_INFO::Instance();
    if (const auto* help = table.GetDEFAULT(m_kind)) lblTitle->text = Util::Text(help->Name);
    std::vector<ItemData> entries;
    HelpSubUICopy.root->setActive(true);
    for (const auto& row : table.GetCollectTABLE(m_kind)) {
        ItemData& entry = entries.emplace_back(ItemData{.LV = row.LV,
                                                        .SpriteKey = std::string(row.SpriteKey),
                                                        .SubTitle = Util::Text(row.Name),
                                                        .Desc = Util::Text(row.Desc)});
        HelpSubUICopy.Measure(entry);
    }
    HelpSubUICopy.root->setActive(false);
    std::ranges::stable_sort(entries, {}, &ItemData::LV);
    sheetHelp->SetItems<Block>(entries);
    for (int i = 0; i < sheetHelp->ItemCount(); ++i) {
        sheetHelp->SetItemFlexableLengthAt(i, entries[static_cast<std::size_t>(i)].FiexibleHeight);
    }
    sheetHelp->SetViewPosition(0, 0);
}

static const Named<GUI_HelpInfoPopup> s_named;

}  // namespace game

/*
 * Lets the player pick a count, shows its price in gold and hands the count to the caller. Label
 * and purchase check both use the caller's gold function, so they agree on the price.
 */
#include "ui/guild/GUI_DonationGoldPopup.h"

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_DonationGoldPopup::OnBuilt() {
    using Me = GUI_DonationGoldPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    Draws(&Me::ShowGold, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    count.Bind(this, &Me::OnCount);
    BindControlEvent(btn_Ok, &Me::OnClickOk);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_DonationGoldPopup::ShowAll() {
    if (m_param.max < m_param.min) return Close();
    lbl_Title->text = Util::Text(m_param.titleKey);
    lbl_Desc->text = Util::Text(m_param.descKey);
    count.SetRange(m_param.min, m_param.max);
}
void GUI_DonationGoldPopup::ShowGold() {
    ShowCost(lbl_Gold, m_param.gold(Count()), EnumResourcePoint::Gold);
}
void GUI_DonationGoldPopup::OnClickOk() {
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, m_param.gold(Count()))) {
        // The way back starts with this popup and its parameters, followed by the caller's own
        // steps.
        std::vector<MessageBox::WayBack> way = {{DisplayID<GUI_DonationGoldPopup>(), m_param}};
        way.insert(way.end(), m_param.wayBack.begin(), m_param.wayBack.end());
        return MessageBox::ShowGotoResourceRequirement(EnumResourcePoint::Gold, {}, std::move(way));
    }
    // The callback and the count are copied before Close, so nothing here reads the popup's
    // members once it has closed, and onChosen may open another window.
    const auto onChosen = m_param.onChosen;
    const int chosen = Count();
    Close();
    onChosen(chosen);
}

static const Named<GUI_DonationGoldPopup> s_named;

}  // namespace game

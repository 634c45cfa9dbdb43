/*
 * Sends one kind of resource to several guild members, where the player sets only the kind, the
 * amount and the number of members. Begin selects the first tab of both groups, and Draw derives
 * the amount's range and the ranking from the tabs and the model. Now decides on the button from
 * the amount, and Act passes the three choices to a popup.
 */
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/guild/GUI_GuildSupportDistributionPopup.h"
#include "ui/guild/GUI_GuildSupportWindow.h"
#include "ui/system/GUIScene.h"

namespace game {

void SupportSome::Begin() {
    asset.Select(0);
    members.Select(0);
}
void SupportSome::Draw() {
    // Tab 0 stands for resource point 1. Act adds the same 1, and the two must stay in step, or
    // the player would send another resource than the one whose holding limits the amount.
    const auto kind = static_cast<EnumResourcePoint>(asset.Selected() + 1);
    const std::int64_t held = User::ResourcePointContainer().GetAmount(kind);
    // The range is set only when the holding differs from the current limit; otherwise a redraw
    // would touch the amount that the player has set.
    if (amount.Most() != held) amount.SetRange(COMMON_GUILD_SUPPORT_ASSET_INFO::SUPPORT_ASSET_MIN_COUNT, held);
    lbl_SliderCount->text = Util::MakeAmountString(amount.Count());

    // The player sees the ranking once he has points himself.
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    const std::int64_t points = me ? me->SupportAssetPoint : 0;
    lbl_MyPoint->text = Util::TextFormat("GUILD_UI_SUPPORT_DISTRIBUTION_RANKING_MYINFO",
                                         Util::MakeAmountString(points, {.fullset = true}));
    Show(go_empty, points < 1);
    // Below one point the sheet gets an empty list, which also removes rows of an earlier draw.
    auto ranking = points < 1 ? std::vector<GuildRankingRow>() : RankMembers(&GuildMemberObj::SupportAssetPoint);
    sheet_Ranking->ShowItems<GuildRankingBlock>(std::move(ranking), &GuildRankingRow::userID);
}

// A guild with a single member has nobody to receive anything, so the count must be above 1.
// isDone is worked out apart from isUsable, and both can be true at once.
SupportPage::Action SupportSome::Now() const {
    return {.caption = Util::Text("GUILD_UI_SUPPORT_DISTRIBUTION_BUTTON_CONFIRM"),
            .tip = Util::Text("GUILD_UI_SUPPORT_BOTTOM_TEXT3"),
            .isUsable = amount.Count() > 0 && MyGuild::GuildMemberContainer().Count() > 1,
            .isDone = MyGuild::GuildSupportAssetContainer().IsAlreadySend_RandomSupportAsset()};
}
void SupportSome::Act(GUI_GuildSupportWindow& window) {
    Open<GUI_GuildSupportDistributionPopup>(
        {.members = kMembers[members.Selected()],
         .asset = ObjID(EnumCategory::Resource, asset.Selected() + 1, amount.Count()),
         .onSent = {&window, &GUI_GuildSupportWindow::OnSent}});
}

}  // namespace game

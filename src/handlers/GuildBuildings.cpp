// The player's guild on the field map: its buildings, its gem mines, and how new members move to its land.
#include "core/FieldMove.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "events/FieldEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildGemMineContainer.h"
#include "model/guild/GuildLand.h"
#include "model/guild/MyGuild.h"
#include "model/missions/TutorialContainer.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

// Buildings

void OnRecvHandle::GS_GUILD_BUILDING_CONSTRUCT_ACK(const proto::GS_GUILD_BUILDING_CONSTRUCT_ACK& message) {
    // Nothing is written to the building container here. The assets, items and marks are stored
    // before the event is added, so that whoever handles it finds the new amounts.
    Store(message.Asset(), message.Item(), message.NewMark());
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::FIELD_GUILD_BUILDING_CONSTRUCT);
}
// The parameter has no name because nothing is read from it; the arrival of the reply is all that
// the event needs.
void OnRecvHandle::GS_GUILD_BUILDING_REBUILD_ACK(const proto::GS_GUILD_BUILDING_REBUILD_ACK&) {
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::FIELD_GUILD_BUILDING_REBUILD);
}
void OnRecvHandle::GS_GUILD_BUILDING_CANCEL_ACK(const proto::GS_GUILD_BUILDING_CANCEL_ACK& message) {
    // A cancelled building isn't taken out of the container here. Its record goes through the same
    // upsert as any other change.
    MyGuild::GuildBuildingContainer().Upsert(message.GuildBuilding());
}
void OnRecvHandle::GS_GUILD_BUILDING_UPGRADE_ACK(const proto::GS_GUILD_BUILDING_UPGRADE_ACK& message) {
    auto& buildings = MyGuild::GuildBuildingContainer();
    buildings.Upsert(message.GuildBuilding());
    // Asks the container what the upsert just above has handled, so no other change to the
    // buildings may come between the two. Only those marked Updated get a toast; a building filed
    // under another state is stored without a word.
    for (const auto& building : buildings.LastHandledObjs(eObjState::Updated)) {
        // The table is looked up by the building's kind as a number. A kind without a row gives no
        // toast, because the row holds the name to show.
        const auto* const row =
            COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(building->Kind()));
        if (row) ToastMessage::Show(Util::TextFormat("GUILD_UI_NOTICE_UPGRADE_START", Util::Text(row->Name)));
    }
}
void OnRecvHandle::GS_GUILD_BUILDING_UPDATE_NFY(const proto::GS_GUILD_BUILDING_UPDATE_NFY& message) {
    MyGuild::GuildBuildingContainer().Upsert(message.GuildBuildings());
}
void OnRecvHandle::GS_GUILD_BUILDING_UPDATE_CONTRIBUTION_NFY(
    const proto::GS_GUILD_BUILDING_UPDATE_CONTRIBUTION_NFY& message) {
    MyGuild::GuildBuildingContainer().ModifyContribution(message.BuildingID(), message.Contribution());
}
void OnRecvHandle::GS_GUILD_BUILDING_UPDATE_HP_NFY(const proto::GS_GUILD_BUILDING_UPDATE_HP_NFY& message) {
    MyGuild::GuildBuildingContainer().ModifyHP(message.BuildingID(), message.Desc());
}
void OnRecvHandle::GS_GUILD_BUILDCOUNT_LIMITLESS_NFY(const proto::GS_GUILD_BUILDCOUNT_LIMITLESS_NFY& message) {
    // The flag comes as a number: 1 turns it on, while 0 or a negative value turns it off. It is
    // overwritten each time, so a later 0 takes an earlier 1 back.
    MyGuild::GuildBuildingContainer().Limitless = message.Enabled() > 0;
}

// A place for the player's base on the guild's land. The client has asked for it on its own, so the player needn't hear
// of errors.

static void GoToGuildLand(FieldCell cell, const ObjID& target) {
    constexpr int kMovingTheBase = 105;
    // This runs from a callback, so the scene is looked up only now and may be absent. The field
    // is shown either way.
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay("GUI_GuildWindow");
    // With a target the field object is clicked as well; with an empty one only the cell is shown.
    Util::ShowOnField({.cell = cell, .target = target, .click = !target.IsEmpty()});
    if (!User::TutorialContainer().IsCompleted(kMovingTheBase)) TutorialManager::PlayFreeTutorial(kMovingTheBase);
}
void OnRecvHandle::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_ACK(
    const proto::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_ACK* message, const IPACKET_ERROR* error) {
    // This handler takes pointers, so failures reach it too. Both must be checked before the
    // message is read below.
    if (error || !message) return;
    // Stored before the guild check, so that the assets are kept even if the player is no longer
    // in a guild.
    Store(message->Asset());
    if (!MyGuild::Exists()) return;  // the player has left the guild meanwhile
    // The cell and the target are copied into the callback, so it doesn't depend on the message
    // still existing when it runs.
    GuildManager::AskToMoveBase([cell = FieldCell{message->PosX(), message->PosY()},
                                 target = ObjID(message->GameObjID())] { GoToGuildLand(cell, target); });
}

// Gem mines

void OnRecvHandle::GS_GUILD_MINE_UPDATE_NFY(const proto::GS_GUILD_MINE_UPDATE_NFY& message) {
    MyGuild::GuildGemMineContainer().Upsert(message.Mines());
}

// Notes the harvest, and returns the building that the gems go to; empty without a headquarters.
static ObjID Harvest(const ObjID& mine, std::int64_t time) {
    // The lambda holds the time by reference, so it may only be run while this call lasts and must
    // not be kept for later.
    MyGuild::GuildGemMineContainer().Modify(mine, [&](GuildGemMineObj& harvested) { harvested.SetHarvestTime(time); });
    const auto headquarters = MyGuild::GuildBuildingContainer().GuildHeadQuarter();
    return headquarters ? headquarters->MyObjID : ObjID();
}
static void TellGuildsShare() {
    // Both harvest handlers end here. The number shown is the StockPoint of the table row,
    // whatever amount was harvested: a StockPoint of 5 puts 5 into the text. Without a row, or
    // with 0 or less, nothing is shown.
    const auto* const gem =
        COMMON_GUILD_INFO::Instance().GetGUILDCOIN(static_cast<std::int64_t>(EnumResourcePoint::GuildStockAmountGem));
    if (!gem || gem->StockPoint <= 0) return;
    ToastMessage::Show(Util::TextFormat("COMMON_SYSTEM_MESSAGE_TAX_CONTRIBUTIONRATE_REVEIVE",
                                        static_cast<std::int64_t>(gem->StockPoint)));
}
void OnRecvHandle::GS_GUILD_MINE_HARVEST_ACK(const proto::GS_GUILD_MINE_HARVEST_ACK& message) {
    if (!MyGuild::Exists()) return;
    // Sets the harvest time before the event is raised, so listeners that look up the mine find it
    // already harvested.
    const ObjID target = Harvest(message.MineID(), message.HarvestTime());
    Raise(FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER{message.MineID(), target, message.Amount()});
    TellGuildsShare();
}
void OnRecvHandle::GS_GUILD_MINE_HARVEST_UPDATE_NFY(const proto::GS_GUILD_MINE_HARVEST_UPDATE_NFY& message) {
    if (!MyGuild::Exists()) return;
    // Harvest runs while the event is being built, so here too the time is set before Raise is
    // called. This event carries no amount, unlike the one in the handler above.
    Raise(FIELD_GUILD_GEM_MINE_HARVEST{message.MineID(), Harvest(message.MineID(), message.HarvestTime())});
    TellGuildsShare();
}

}  // namespace game

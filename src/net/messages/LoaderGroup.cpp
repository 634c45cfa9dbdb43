/*
 * Lists which user contents belong to each loader group. The lists are fixed tables inside one
 * function, which picks one by the group and returns a view of it, so a call copies and allocates
 * nothing. No content stands in two groups, and the order within a table is the order of the
 * requests.
 */
#include "net/messages/LoaderGroup.h"

namespace game {

// The tables are static because the returned span only points at them; a plain local array would
// be gone when the caller reads it. The span takes its length from the array, so a new entry needs
// no count to be changed.
std::span<const EnumUserContents> ContentsOf(eLoaderGroup::ENUM group) {
    using enum EnumUserContents;
    // Membership doesn't follow from the names: Attendance and Achievement are loaded with the
    // buildings.
    static constexpr EnumUserContents kBuilding[] = {Building,
                                                     Attendance,
                                                     Achievement,
                                                     UnitMission,
                                                     AtkPlunder,
                                                     ForgottenLab,
                                                     ForgottenLabPointReward,
                                                     ExploreBattle,
                                                     ExploreClearPointStep};
    static constexpr EnumUserContents kInventory[] = {Inventory, EquipInventory};
    static constexpr EnumUserContents kMission[] = {Schedule, MissionSchedule, SpecialEvent,
                                                    Mission,  PointReward,     PassEvent};
    // The largest group also holds contents whose names suggest another one, such as WorldMission
    // and GuildFestivalPointReward. Look here too before adding a content elsewhere, or it would
    // be listed twice.
    static constexpr EnumUserContents kEtc[] = {ServerChronicle,
                                                User,
                                                Asset,
                                                Customizing,
                                                CommanderSkin,
                                                Commander,
                                                Unit,
                                                UnitStat,
                                                UnitSocket,
                                                Lab,
                                                Hero,
                                                District,
                                                TimedTask,
                                                Squad,
                                                FieldTask,
                                                Tutorial,
                                                TriggerEvent,
                                                VIP,
                                                FirstContents,
                                                NewMark,
                                                Environment,
                                                Purchase,
                                                CSMailHistory,
                                                PayingLv,
                                                MailShareHistory,
                                                AdHistory,
                                                ContentStates,
                                                Emotion,
                                                UserBookmark,
                                                GuildFestivalPointReward,
                                                GlobalPVP,
                                                WorldWarSchedule,
                                                ChatRoomName,
                                                WorldMission,
                                                WorldMissionHistory};
    static constexpr EnumUserContents kGuild[] = {Guild, GuildMember};
    // The labels are written in full because a bare Building means the EnumUserContents value in
    // this function.
    switch (group) {
        case eLoaderGroup::ENUM::Building:
            return kBuilding;
        case eLoaderGroup::ENUM::Inventory:
            return kInventory;
        case eLoaderGroup::ENUM::Mission:
            return kMission;
        case eLoaderGroup::ENUM::Etc:
            return kEtc;
        case eLoaderGroup::ENUM::Guild:
            return kGuild;
        // A group without a table gives an empty span, not an error, so a new group needs both a
        // table and a case.
        default:
            return {};
    }
}

}  // namespace game

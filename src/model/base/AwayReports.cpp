/*
 * Copies report records from the server into the client's own structs, one SetInfo for each kind
 * of report. Most fields go through Take one by one, without being checked against each other. A
 * missile report is the nested case: it holds the target once and a list of attacks, each filled
 * by its own SetInfo.
 */
#include "model/base/AwayReports.h"

#include "net/messages/Take.h"
#include "net/proto/INFO_COLLECT.h"
#include "net/proto/INFO_GUILD.h"
#include "net/proto/INFO_MISSILE.h"

namespace game {

void CollectReportInfo::SetInfo(const proto::INFO_COLLECT_REPORT_DESC& record) {
    // Converted by hand because the struct keeps the resource as an enum. A value that matches no
    // enumerator isn't filtered out here.
    eResourceType = static_cast<EnumResourcePoint>(record.ResourceType());
    Take(Name, record.Name());
    Take(Level, record.Level());
    Take(Time, record.Time());
    Take(Collectd, record.Collected());
    Take(PosX, record.posX());
    Take(PosY, record.posY());
}

void GuildBuildingReportInfo::SetInfo(const proto::INFO_GUILD_BUILDING_REPORT_DESC& record) {
    Take(TargetContentID, record.TargetContentID());
    Take(Time, record.Time());
    Take(Level, record.Level());
    Take(GuildName, record.GuildName());
    Take(GuildNick, record.GuildNick());
    Take(PosX, record.posX());
    Take(PosY, record.posY());
    Take(Damage, record.Damage());
    Take(CurBuildingHP, record.CurBuildingHP());
    Take(MaxBuildingHP, record.MaxBuildingHP());
}

void GuildTurretReportInfo::SetInfo(const proto::INFO_GUILD_TURRET_REPORT_DESC& record) {
    Take(Time, record.Time());
    Take(TargetUserID, record.TargetUserID());
    Take(ImageID, record.ImageID());
    Take(Level, record.Level());
    Take(Name, record.Name());
    Take(GuildName, record.GuildName());
    Take(GuildNick, record.GuildNick());
    Take(PosX, record.posX());
    Take(PosY, record.posY());
    Take(Damage, record.Damage());
    Take(DamagedHeroContentID, record.DamagedHeroContentID());
    Take(DamagedUnits, record.DamagedUnits());
}

// An attack carries only its kind and the harm done. Whom it hit and when is in the
// MissileReportInfo that owns it.
void MissileAttack::SetInfo(const proto::INFO_MISSILE_ATTACK& record) {
    Take(KIND, record.KIND());
    Take(Damage, record.Damage());
    Take(nDamagedHeroContentID, record.DamagedHeroContentID());
    Take(DamagedUnits, record.DamagedUnits());
}
void MissileReportInfo::SetInfo(const proto::INFO_MISSILE_REPORT_DESC& record) {
    Take(TargetUserID, record.TargetUserID());
    Take(ImageID, record.ImageID());
    Take(Level, record.Level());
    Take(Time, record.Time());
    Take(GuildNick, record.GuildNick());
    Take(Name, record.Name());
    // Cleared first, so that filling the same report again doesn't keep the earlier attacks. The
    // new ones follow the record's order.
    MissileAttacks.clear();
    for (const auto& attack : record.MissileAttacks()) MissileAttacks.emplace_back().SetInfo(attack);
}

}  // namespace game

/*
 * Copies a server record of a place on the map into the plain struct that lists show, passing each
 * value through `Take` and checking none of them here.
 */
#include "model/field/FieldPoint.h"

#include "net/messages/Take.h"
#include "net/proto/INFO_FIELD.h"

namespace game {

void FieldPoint::SetData(const proto::INFO_FIELD_POINT_DATA& record) {
    Take(GameObjID, record.ObjectID());
    Take(PosX, record.PosX());
    Take(PosY, record.PosY());
    Take(Level, record.LV());
    Take(ImageID, record.ImageID());
    Take(Name, record.Name());
    Take(GuildNick, record.GuildNick());
    Take(GuildName, record.GuildName());
    Take(ResourceType, record.ResourceType());
    Take(Kind, record.Kind());
    Take(CommanderRank, record.CommanderRank());
}

}  // namespace game

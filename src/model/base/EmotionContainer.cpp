/*
 * Stores the territory's emotions as the server sends them and lists by type those that have a
 * place. The list comes from an index whose key is computed by PlacedType.
 */
#include "model/base/EmotionContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_EMOTION.h"

namespace game {
template class TDefaultObjContainer<EmotionContainer, ObjID, EmotionObj, DATA_BASE_INFO_EMOTION>;

void EmotionObj::SetData(const proto::INFO_EMOTION& record) {
    Take(EmotionType, record.Type());
    Take(LineIndex, record.LineIndex());
    Take(UnitIndex, record.UnitIndex());
    Take(RemoveFlag, record.RemoveFlag());
}
ObjID EmotionContainer::ExportObjID(const proto::INFO_EMOTION& record) {
    return record.ObjID();
}

std::optional<EnumEmotionType> EmotionContainer::PlacedType(const EmotionObj& emotion) {
    // The default line means that the emotion has no place. Its key is then empty, so
    // GetSpawnList, which asks for an actual type, doesn't find it.
    if (emotion.LineIndex == COMMON_TERRITORY_EMOTION::DEFAULT_LINE_NUMBER) return std::nullopt;
    return emotion.EmotionType;
}
std::vector<Ptr<const EmotionObj>> EmotionContainer::GetSpawnList(EnumEmotionType type) const {
    std::vector<Ptr<const EmotionObj>> placed;
    for (const ObjID& id : m_byType->GetValues(type)) placed.push_back(GetData(id));
    return placed;
}

}  // namespace game

/*
 * Turns one buff row into display text: it asks the caller's sum for the total, takes off a second
 * row's total if there is one, and formats the rest under one operator.
 */
#include "ui/player/CommanderBuff.h"

#include "data/shown/BuffText.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"

namespace game {

static BuffQuery QueryOf(const CLIENT_CDR_BUFF_INFO::tagTABLE& row) {
    return {.target = row.BuffTarget.ContentID(), .effect = row.BuffEffectID.ContentID(), .recipient = row.Recipient};
}

CommanderBuff CommanderBuffOf(const CLIENT_CDR_BUFF_INFO::tagTABLE& row,
                              const std::function<BuffValue(const BuffQuery&)>& sum) {
    CommanderBuff buff{.name = Util::Text(row.NameKey)};
    if (row.BuffEffectID.IsEmpty()) return buff;
    const std::uint64_t effect = row.BuffEffectID.ContentID();
    EnumBuffOperator part = row.TargetOperator;
    const auto* const look = CLIENT_BUFF_CONTENT_INFO::Instance().GetBUFFEFFECT(effect);
    // The row's own operator wins if it can calculate; otherwise a known effect supplies its major
    // operator.
    if (!BuffValue::IsCalcOperator(part) && look) part = look->MajorOperator;

    BuffQuery query = QueryOf(row);
    query.condition = row.TargetRequirement;
    BuffValue value = sum(query);
    const auto* const less =
        row.TargetBuffKIND == 0 ? CLIENT_CDR_BUFF_INFO::Instance().GetTABLE(row.SubtractKind) : nullptr;
    // QueryOf sets no condition, so TargetRequirement narrows only the first sum, not this one.
    if (less) value -= sum(QueryOf(*less));

    using enum eBuffString;
    const bool isForEnemies = row.Recipient == EnumBuffRecipient::Enemy;
    // isEmpty judges only the part that is shown, hasAny the whole value, so both can be true.
    buff.isEmpty = value.IsEmpty(part);
    buff.hasAny = !value.IsEmpty();
    buff.value = Util::BuffValueToString(effect, value, part,
                                         DEFAULT | DECIMAL_ALWAYS | (isForEnemies ? COLORREVERSE : COLORED));
    return buff;
}

}  // namespace game

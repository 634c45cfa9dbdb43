/*
 * Joins the titles and values from BuffText into lines for windows. BuffFullString and
 * GetRoleBuffText build on BuffToString and so show just a buff's first shown property, while
 * BuffAllToString walks through all of them.
 */
#include "data/shown/BuffLines.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"

namespace game::Util {

BuffLine BuffToString(const IQDTBuff* buff, eBuffString option) {
    return {BuffTitleString(buff), BuffValueToString(buff, option)};
}
std::vector<BuffLine> BuffAllToString(const IQDTBuff* buff, eBuffString option) {
    std::vector<BuffLine> lines;
    if (!buff) return lines;
    for (const ObjID& property : buff->GetShownProperties()) {
        const std::string value = BuffValueToString(property, option);
        if (value.empty()) continue;
        // A factor may have a title of its own; BuffTitleString falls back to the usual one.
        const bool isFactor = property.GetOperator() == EnumBuffOperator::DIS;
        lines.push_back({BuffTitleString(property.ContentID(), buff->GetBuffTarget(), buff->GetBuffType(),
                                         buff->GetRecipient(), isFactor ? BuffTitle::OfFactor : BuffTitle::Usual),
                         value});
    }
    return lines;
}

std::string BuffFullString(const IQDTBuff* buff, eBuffString option) {
    // Without this, a buff with nothing to show would give the lone space between title and value.
    if (!buff || buff->GetShownProperties().empty()) return {};
    const BuffLine line = BuffToString(buff, option);
    return line.title + " " + line.value;
}
std::string GetRoleBuffText(List<ObjID> buffs, eBuffString option) {
    std::string text;
    for (const ObjID& buff : buffs) {
        if (!text.empty()) text += "\n";
        // If the table gives null for an ID, BuffFullString turns it into an empty text.
        text += BuffFullString(COMMON_BUFF_INFO::Instance().GetQDTBuffData(buff), option);
    }
    return text;
}
std::string BuffEffectString(std::uint64_t buffEffectID) {
    if (buffEffectID == 0) return {};
    const auto* const effect = CLIENT_BUFF_CONTENT_INFO::Instance().GetBUFFEFFECT(buffEffectID);
    // An effect that isn't in the table is shown by its number.
    return effect ? Text(effect->Textkey) : std::to_string(buffEffectID);
}

}  // namespace game::Util

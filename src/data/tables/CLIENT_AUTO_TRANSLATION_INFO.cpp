/*
 * Finds the row of a chat phrase and picks the column for the language that is set at the moment
 * of the call, so a change of language needs no reload. An unknown phrase and a language without a
 * column give the same empty view.
 */
#include "data/tables/CLIENT_AUTO_TRANSLATION_INFO.h"

#include "core/Enums.h"
#include "data/shown/Language.h"

namespace game {

std::string_view CLIENT_AUTO_TRANSLATION_INFO::GetPreTrans(std::string_view phrase) const {
    const tagTABLE* const row = GetTABLE(phrase);
    if (!row) return {};
    switch (Language::Instance().GetLanguageCode()) {
        case eLANGUAGE_CODE::KOR:
            return row->ChatMessage_KR;
        case eLANGUAGE_CODE::ENG:
            return row->ChatMessage_EN;
        case eLANGUAGE_CODE::JPN:
            return row->ChatMessage_JP;
        default:
            return {};
    }
}

}  // namespace game

/*
 * Fills the name filter from an XML file of the data; if that can't be read, only the empty text
 * passes.
 */
#include "data/typed/UnicodeFilterZQ.h"

#include "core/QDebug.h"
#include "data/loading/Loader.h"

namespace game {

void UnicodeFilterZQ::OnCreateSingleton() {
    const auto xml = Loader::ReadAllText("xml/client_string_unicode_exclude.xml");
    if (!xml) return QDebug::LogError("unicode 파일 경로에 없음: {0}", xml.Why());
    InitFromText(*xml);
}

}  // namespace game

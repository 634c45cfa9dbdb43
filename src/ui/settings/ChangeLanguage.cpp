// Switches everything on the screen to another language.
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "data/shown/Language.h"
#include "data/shown/QdtText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "events/ClientEvents.h"
#include "model/Global.h"
#include "model/player/PackageLocalizationManager.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/UIControlLocalizer.h"
#include "ui/system/GUIScene.h"

namespace game {

// Returns true without doing anything if the language is already set. False means that the stored
// language stays as it was: the code is NONE, has no row, or its texts failed to load.
bool Language::SetLanguage(eLANGUAGE_CODE code) {
    if (code == eLANGUAGE_CODE::NONE || !COMMON_LANGUAGE_INFO::Instance().GetTABLE(code)) return false;
    const std::string languageOld = LocalData::Language, languageNew(EnumName(code));
    if (languageOld == languageNew) return true;
    // Comes before the new language is stored, so that a failure here leaves the old one in place.
    if (!QdtText::LoadAllMixed(code)) return false;

    LocalData::Language = languageNew;
    CorvaneLoginManager::SetGameLanguage(code);
    LoadLanguageFont();
    LoadLanguageCulture();
    UIControlLocalizer::OnChangeLocalizing();
    // Raised after texts, font and culture have been dealt with, so that listeners can already use
    // the new language.
    Raise(LANGUAGE_CHANGED{languageOld, languageNew});
    PaymentManager::LoadWholeShopNext();  // for the names of what it sells
    if (PaymentManager::ReadyStore()) PaymentManager::BackgroundUpdateShop();
    Global::PackageLocalizationManager().Clear();  // whoever needs these asks again
    if (GUIScene* const scene = GUIScene::Instance()) scene->RefreshAll();
    return true;
}

}  // namespace game

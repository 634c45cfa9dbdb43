/*
 * Builds a city's name from two texts: that of its grade, found by the city's kind and grade, and
 * that of its own name key.
 */
#include "data/shown/CityText.h"

#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/shown/LocalizedText.h"

namespace game {

std::string Util::TextCityGrade(const IQDTCity& city) {
    const auto* const grade = QdtManager::GetQDTCityGrade<IQDTCItyGrade>(city.GetKIND(), city.GetGrade());
    return grade ? Text(grade->GetNameKey()) : "";
}
std::string Util::TextCityGradeName(const IQDTCity& city) {
    return TextCityGrade(city) + " " + Text(city.GetNameKey());
}

}  // namespace game

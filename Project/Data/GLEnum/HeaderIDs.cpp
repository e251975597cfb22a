#include "Project/Data/GLEnum/HeaderIDs.h"

#include "Engine/Core/NamedEnum.h"

std::string HeaderIDs::GetHeaderIDString(int id)
{
    static const EnumNames names(DECLARATION);
    return names.Has(id) ? names.Name(id) : "";
}

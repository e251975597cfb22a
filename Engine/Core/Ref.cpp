#include "Engine/Core/Ref.h"

#include "Engine/Core/Log.h"

#include <stdexcept>
#include <utility>

namespace Inert
{
namespace
{
std::vector<std::shared_ptr<Object>> kept;
std::string failedSearch;
} // namespace

Object& Keep(Object* fresh, const std::type_info& type)
{
    if (!fresh)
        throw std::logic_error("there is no " + ClassNameOf(type) + " to call");
    fresh->EndLife();
    return *kept.emplace_back(fresh);
}

void ReportEmptyCall(const std::type_info& type)
{
    if (Caller::IsAlive())
        Log::Error("a call through an empty Ref<" + ClassNameOf(type) + ">" + std::exchange(failedSearch, {}));
}

void NoteFailedSearch(std::string_view below, std::string_view name)
{
    failedSearch.assign(", after a search for ").append(name).append(" in ").append(below);
}

void FreeAll()
{
    failedSearch.clear();
    while (!kept.empty())
        std::exchange(kept, {}).clear();
}
} // namespace Inert

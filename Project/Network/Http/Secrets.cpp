#include "Project/Network/Http/Secrets.h"

#include "Engine/Data/Json.h"

namespace
{
// clang-format off
constexpr std::string_view SECRET_KEYS[] = {
    // Signing in. A guest has no password but the ID of its device, so the IDs count too.
    "Password", "AccessToken", "token", "param0", "param1", "Value", "LoginID", "GameID", "DeviceID",
    // Purchases. One store's receipt is the ID of the order, and the payload first comes in a reply.
    "SignData", "SignedRequest", "PurchaseToken", "TransactionReceipt", "OrderID", "DeveloperPayload", "InAppPayload"};
// clang-format on

bool IsSecret(const Json::Member& member)
{
    return member.value.IsString() && std::ranges::find(SECRET_KEYS, member.name) != std::end(SECRET_KEYS);
}

Json Masked(Json json)
{
    if (json.IsList())
        for (Json& item : json.EditItems())
            item = Masked(std::move(item));
    if (!json.IsObject())
        return json;
    std::vector<Json::Member> members = json.Members();
    for (Json::Member& member : members)
        member.value = IsSecret(member) ? Json("***") : Masked(std::move(member.value));
    return Json(std::move(members));
}
} // namespace

std::string WithoutSecrets(const std::string& text)
{
    const bool namesOne = std::ranges::any_of(SECRET_KEYS, [&](std::string_view key)
                                              { return text.find(std::string(key) + '"') != std::string::npos; });
    return namesOne ? Masked(Json::Parse(text).value_or(Json())).ToText() : text;
}

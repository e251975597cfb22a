#include "Project/Network/Http/Secrets.h"

#include "Engine/Data/Json.h"

namespace
{
// clang-format off
constexpr std::string_view SECRET_KEYS[] = {
    // Signing in. A guest signs in with the device's ID instead of a password, so the IDs are secret too.
    "Password", "AccessToken", "token", "param0", "param1", "Value", "LoginID", "GameID", "DeviceID",
    // Purchases. In one store the order's ID is the receipt.
    "SignData", "SignedRequest", "PurchaseToken", "TransactionReceipt", "OrderID", "DeveloperPayload", "InAppPayload"};
// clang-format on

bool IsSecret(const Json::Member& member)
{
    return member.value.IsString() && std::ranges::find(SECRET_KEYS, member.name) != std::end(SECRET_KEYS);
}

void Mask(Json& json)
{
    if (json.IsList())
        for (Json& item : json.EditItems())
            Mask(item);
    if (json.IsObject())
        for (Json::Member& member : json.EditMembers())
        {
            if (IsSecret(member))
                member.value = "***";
            Mask(member.value);
        }
}
} // namespace

std::string WithoutSecrets(const std::string& text)
{
    const bool namesOne = std::ranges::any_of(SECRET_KEYS, [&](std::string_view key)
                                              { return text.find(std::string(key) + '"') != std::string::npos; });
    if (!namesOne)
        return text;
    Json json = Json::Parse(text).value_or(Json());
    Mask(json);
    return json.ToText();
}

#pragma once

#include "Engine/Device/StoreBilling.h"
#include "Engine/Scene/Component.h"
#include "Project/Network/Http/Protocol/StorePurchases.h"

// Calls Google Play directly. So far only tests use this class: players buy through InAppMgr().
class IGoogleInAppManager : public Component
{
public:
    using Bought = Handler<const GooglePurchaseData&>;
    using Listed = Handler<const std::vector<GooglePurchaseData>&, const std::vector<StoreProduct>&>;
    using Failed = StoreBilling::Failed;

    static constexpr const char* TEST_PRODUCT_ID = "android.test.purchased";
    static constexpr const char* TEST_UNAVAILABLE_ID = "android.test.item_unavailable";

    virtual void Init() {}
    virtual void EnableLogging(bool /*enable*/) {}

    // `onListed` receives the purchases that were never consumed, and the store's data about the items in `itemIDList`.
    virtual void QueryInventory(const std::vector<std::string>& itemIDList, Listed onListed, Failed onFailed) = 0;
    virtual void Purchase(const std::string& itemID, const std::string& devPayload, Bought onBought,
                          Failed onFailed) = 0;
    virtual void Consume(const std::string& itemID, Bought onConsumed, Failed onFailed) = 0;

    void PurchaseTest(const std::string& devPayload, Bought onBought, Failed onFailed)
    {
        Purchase(TEST_PRODUCT_ID, devPayload, std::move(onBought), std::move(onFailed));
    }
    void PurchaseTestUnavailable(const std::string& devPayload, Bought onBought, Failed onFailed)
    {
        Purchase(TEST_UNAVAILABLE_ID, devPayload, std::move(onBought), std::move(onFailed));
    }
    void ConsumeTest(Bought onConsumed, Failed onFailed)
    {
        Consume(TEST_PRODUCT_ID, std::move(onConsumed), std::move(onFailed));
    }
};

// A call is ignored, without an answer, while an earlier call of the same function is still under way.
class AndroidGoogleInAppManager : public IGoogleInAppManager
{
public:
    // Drops the callbacks of all calls that the store hasn't answered yet.
    void Init() override;
    void EnableLogging(bool enable) override;
    void QueryInventory(const std::vector<std::string>& itemIDList, Listed onListed, Failed onFailed) override;
    void Purchase(const std::string& itemID, const std::string& devPayload, Bought onBought, Failed onFailed) override;
    void Consume(const std::string& itemID, Bought onConsumed, Failed onFailed) override;

private:
    template <class... Answer>
    struct Call
    {
        explicit operator bool() const { return onDone || onFailed; }
        void Succeed(Answer... answer) { std::exchange(*this, {}).onDone.CallIfAlive(answer...); }
        void Fail(const std::string& error) { std::exchange(*this, {}).onFailed.CallIfAlive(error); }

        Handler<Answer...> onDone;
        Failed onFailed;
    };

    Call<const std::vector<GooglePurchaseData>&, const std::vector<StoreProduct>&> m_Query;
    Call<const GooglePurchaseData&> m_Purchase;
    Call<const GooglePurchaseData&> m_Consume;
};

// A substitute for Google Play. It sells nothing.
class DummyGoogleInAppManager : public IGoogleInAppManager
{
public:
    void QueryInventory(const std::vector<std::string>& itemIDList, Listed onListed, Failed onFailed) override;
    void Purchase(const std::string& itemID, const std::string& devPayload, Bought onBought, Failed onFailed) override;
    void Consume(const std::string& itemID, Bought onConsumed, Failed onFailed) override;
};

// Only tests call this function, since players buy through InAppMgr(). It returns a DummyGoogleInAppManager.
IGoogleInAppManager& GoogleInAppMgr();

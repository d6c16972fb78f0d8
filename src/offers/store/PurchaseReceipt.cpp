/*
 * Reads the receipt of a store product into the common form, and then picks the proof for the
 * server from it. Proof chooses by store and platform: some payloads are JSON with the signature
 * and the data inside, others are handed on whole.
 */
#include "offers/store/PurchaseReceipt.h"

#include "core/BuildSettings.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/data/Records.h"
#include "engine/device/Device.h"
#include "engine/device/SimulatedStore.h"
#include "foundation/Format.h"
#include "profile/UserData.h"

RECORD_FIELDS(PurchaseReceipt, FIELD(Store), FIELD(TransactionID), FIELD(Payload));

std::optional<PurchaseReceipt> PurchaseReceipt::GetPurchaseReceipt(const StoreProduct& product) {
    if (product.receipt.empty()) {
        LogMessage("GetPurchaseReceipt: PurchaseReceipt for " + product.id + " is null");
        return {};
    }
    // Only the size is logged, because the receipt contains the proof.
    LogMessage(Format("GetPurchaseReceipt: {}, {} characters", product.id, product.receipt.size()));
    PurchaseReceipt receipt;
    if (std::string error; ReadJson(product.receipt, receipt, error)) return receipt;
    LogError("GetPurchaseReceipt: the receipt for " + product.id + " can't be read");
    return {};
}

std::optional<PurchaseProof> PurchaseReceipt::Proof() const {
    const std::string& platform = Device::About().platform;
    // The simulated store is tested along with Android, so its receipts are read in Google Play's
    // form on every platform.
    if (platform == "Android" || Store == SimulatedStore::Name) return GetGooglePlayReceiptData();
    if (platform == "iOS") return PurchaseProof{"", Payload, TransactionID};
    // An empty proof still counts as one, so the purchase goes to the server; only an unreadable
    // payload gives nothing.
    if (platform != "Windows") return PurchaseProof{};
    if (BuildSettings::IsEditor()) return PurchaseProof{"", Payload, ""};
    return PurchaseProof{WindowsStoreSignature(), Payload, TransactionID};
}

std::optional<PurchaseProof> PurchaseReceipt::GetGooglePlayReceiptData() const {
    std::string error; // not logged, because it may quote the payload
    const Json payload = Json::Parse(Payload, error);
    if (payload.IsMap())
        return PurchaseProof{payload["signature"].Text(), payload["json"].Text(), TransactionID};
    LogError("Cannot get GooglePlayReceiptData");
    return {};
}

std::string PurchaseReceipt::WindowsStoreSignature() const {
    const std::string& salt = BuildSettings::Instance().windowsStoreSalt;
    // Without a salt, the proof goes out with an empty signature, as on iOS.
    if (salt.empty()) return "";
    const std::string session = Game::SessionKey ? std::to_string(*Game::SessionKey) : "";
    return Utils::Hash(session + Game::User->Uid() + TransactionID + salt);
}

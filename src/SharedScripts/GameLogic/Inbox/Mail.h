#pragma once

#include "GameLogic/Bag.h"

namespace GameLogic {

class GameProgress;

DEFINE_ENUM(MailType, Text, Donation);

/// A message from the server in the player's inbox.
class Mail {
public:
    virtual ~Mail() = default;
    virtual MailType GetMailType() const = 0;

    std::string Id;
    /// When it was sent, in seconds of server time.
    int64_t ServerTime = 0;
    std::string Title;
    std::string Body;
    bool Read = false;
    bool Important = false;
    std::optional<std::string> Link;

    /// Negative, zero or positive: the oldest mail comes first.
    int CompareTo(const Mail& other) const;

    /// Whether there is nothing left to claim.
    virtual bool Applied() const = 0;
    virtual void Apply(GameProgress& progress) = 0;

    static JsonInfo GetJsonInfo();
};

class TextMail final : public Mail {
public:
    MailType GetMailType() const override { return MailType::Text; }

    std::optional<std::string> ReplyTo;

    bool Applied() const override { return true; }
    void Apply(GameProgress&) override { }

    static JsonInfo GetJsonInfo();
};

/// A mail with a gift that can be claimed once.
class DonationMail final : public Mail {
public:
    MailType GetMailType() const override { return MailType::Donation; }

    Bag Donations;

    bool Applied() const override { return _applied; }
    void Apply(GameProgress& progress) override;

    static JsonInfo GetJsonInfo();

private:
    bool _applied = false;
};

} // namespace GameLogic

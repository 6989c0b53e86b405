/*
 * Runs special offers as entities whose flags drive small systems. A command creates the entity,
 * its Guid triggers the choice of the active offer in the category, and a new active offer waits
 * until its window can open. Closing, the timer or a purchase may then mark it Destroyed, upon
 * which another offer of the category takes over and the saved state is cleared. The systems share
 * the OfferUtils queries and OffersState, and they depend on the order in which OfferSystems adds
 * them.
 */
#include "economy/offers/offer_systems.h"

#include "economy/offers/accrue_offer_service.h"
#include "economy/offers/offers_database.h"
#include "economy/offers/offers_state.h"
#include "engine/log.h"
#include "persistence/states/general_state_vo.h"
#include "runtime/contexts/offer_context.h"
#include "runtime/contexts/offer_systems.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/interval_system.h"
#include "runtime/ecs/command_system.h"
#include "runtime/ecs/reactive_system.h"
#include "services/analytic_events.h"

namespace economy {
namespace {

using ecs::OfferEntity;
using ecs::OfferMatcher;
using OfferAnalytics = services::AnalyticEvents::Offers;
using enum OfferAnalytics::EUnavailableReason;

// Start times, purchase times and the timer all use these whole seconds, so they can be compared
// directly.
int64_t UnixSeconds(const core::ITimeProvider& timeProvider) {
  using std::chrono::floor, std::chrono::seconds;
  return floor<seconds>(timeProvider.UtcNow().time_since_epoch()).count();
}

// Reads the settings from the entity. Callers may mark the offer Destroyed first, because that
// flag leaves the settings in place.
void TellUnavailable(const OfferEntity& offer, OfferAnalytics::EUnavailableReason reason) {
  const OfferVo& settings = *offer.Settings()->Value;
  OfferAnalytics::Unavailable(settings.id, settings.productId, reason);
}

class CreateOfferCommandSystem final : public ecs::ForEachCommandUpdateSystem<CreateOfferCmd> {
 public:
  CreateOfferCommandSystem(ecs::OfferContext& context, core::IGameCommandBuffer& commandBuffer,
                           core::ITimeProvider& timeProvider, const OffersDatabase& database,
                           OffersState& state)
      : ForEachCommandUpdateSystem(commandBuffer),
        _context(context),
        _timeProvider(timeProvider),
        _database(database),
        _state(state) {}

 private:
  void Execute(CreateOfferCmd& command) override {
    const std::shared_ptr<const OfferVo> offer = _database.GetById(command.Id);
    if (!offer) {
      return engine::LogError(
          engine::Format("[CreateOfferCommandSystem] No offer with id: {0}", command.Id));
    }
    // Keeps each id to one entity and bars offers that were bought, so sending the same command
    // twice does no harm.
    if (!offer->enabled || HasOffer(_context, offer->id) || IsAlreadyPurchased(*offer)) {
      return;
    }
    // 0 stands for no timer: CreateOffer then adds no start time, and OfferTimerSystem passes the
    // offer over.
    int64_t startTimeS = 0;
    if (offer->HasTimer()) {
      startTimeS = command.IsNew ? UnixSeconds(_timeProvider) : command.StartTimeS;
    }
    // A restored offer came from the state and needs no second record. A OneShot offer is not
    // recorded, so it isn't there to be restored at the next start.
    if (command.IsNew && offer->durationType != EOfferDurationType::OneShot) {
      _state.Add(offer->id, startTimeS);
    }
    // The flag comes after the Guid that triggers ActiveOffersSystem, but that system reads it
    // only when its own turn comes.
    CreateOffer(_context, offer, startTimeS).IsNew(command.IsNew);
  }

  // Or another one of its category.
  bool IsAlreadyPurchased(const OfferVo& offer) const {
    // Without a category only the offer's own id counts; otherwise one purchase anywhere in the
    // category bars them all.
    const std::vector<std::string> ids =
        offer.categoryId.empty() ? std::vector{offer.id}
                                 : _database.GetAllOfferIdWithCategory(offer.categoryId);
    return std::ranges::any_of(_state.PurchasedOffers(), [&](const auto& purchase) {
      return std::ranges::find(ids, purchase.Id) != ids.end();
    });
  }

  ecs::OfferContext& _context;
  core::ITimeProvider& _timeProvider;
  const OffersDatabase& _database;
  OffersState& _state;
};

class AOfferReactiveSystem : public ecs::ReactiveSystem<OfferEntity> {
 protected:
  AOfferReactiveSystem(ecs::OfferContext& context, const OfferUtils& offers,
                       const ecs::TriggerOnEvent<OfferEntity>& trigger)
      : ReactiveSystem(context, {trigger}), _offers(offers) {}

  // Called for one offer after the other, so each call already sees the flags that the previous
  // one changed.
  virtual void Execute(OfferEntity& offer) = 0;
  void Execute(const ecs::Entities<OfferEntity>& offers) final {
    for (OfferEntity& offer : offers) Execute(offer);
  }

  const OfferUtils& _offers;
};

// Of a category the most important one is active.
class ActiveOffersSystem final : public AOfferReactiveSystem {
 public:
  ActiveOffersSystem(ecs::OfferContext& context, const OfferUtils& offers)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Guid().Added()) {}

 private:
  void Execute(OfferEntity& offer) override {
    const OfferEntity* active =
        offer.HasCategory() ? _offers.GetActiveOfferInCategory(offer.Category()->Value) : nullptr;
    // Only a higher priority wins: against an active 5, a new 5 stays inactive and a new 7 becomes
    // active. An offer without a category has no Priority, but then active is null and it isn't
    // read.
    offer.IsActive(!active || offer.Priority()->Value > active->Priority()->Value);
    // Restored offers are not new, so they become active without opening a window or being told as
    // available again.
    offer.IsWaitShow(offer.IsActive() && offer.IsNew());
    if (!offer.IsWaitShow()) return;
    const OfferVo& settings = *offer.Settings()->Value;
    OfferAnalytics::Available(settings.id, settings.productId);
  }
};

class InactiveOffersWithLowPrioritySystem final : public AOfferReactiveSystem {
 public:
  InactiveOffersWithLowPrioritySystem(ecs::OfferContext& context, const OfferUtils& offers)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Active().Added()) {}

 private:
  // Runs after a new offer has become active beside the old one. With priorities 5 and 7 both
  // active, 5 loses its flag, which in turn triggers RemoveWaitShowFromInactiveOfferSystem.
  void Execute(OfferEntity& offer) override {
    if (!offer.HasCategory()) return;
    const OfferList active = _offers.GetActiveOffersInCategory(offer.Category()->Value);
    const OfferEntity* best = GetMostPriority(active);
    for (OfferEntity* other : active) {
      if (other != best) other->IsActive(false);
    }
  }
};

class RemoveWaitShowFromInactiveOfferSystem final : public AOfferReactiveSystem {
 public:
  RemoveWaitShowFromInactiveOfferSystem(ecs::OfferContext& context, const OfferUtils& offers)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Active().Removed()) {}

 private:
  // Otherwise an offer that lost its place while waiting would still open its window.
  void Execute(OfferEntity& offer) override { offer.IsWaitShow(false); }
};

// One window after the other.
class ShowOfferSystem final : public ecs::IUpdateSystem {
 public:
  ShowOfferSystem(ecs::OfferContext& context, const OfferUtils& offers)
      : _context(context), _offers(offers) {}

  void Update() override {
    if (_context.IsOpen()) return;
    const OfferList waiting = _offers.GetWaitShowOffers();
    if (waiting.empty()) return;
    // Cleared before opening, so the same offer doesn't come up again once its window is closed.
    // The order of waiting offers is that of the group, not of priority.
    waiting[0]->IsWaitShow(false);
    waiting[0]->IsOpen(true);
  }

 private:
  ecs::OfferContext& _context;
  const OfferUtils& _offers;
};

class RemoveNewFlagFromOfferSystem final : public AOfferReactiveSystem {
 public:
  RemoveNewFlagFromOfferSystem(ecs::OfferContext& context, const OfferUtils& offers)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Open().Removed()) {}

 private:
  // An offer stays new until its window has been closed, not just until it is shown.
  void Execute(OfferEntity& offer) override { offer.IsNew(false); }
};

class DestroyClosedOfferSystem final : public AOfferReactiveSystem {
 public:
  DestroyClosedOfferSystem(ecs::OfferContext& context, const OfferUtils& offers)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Open().Removed()) {}

 private:
  void Execute(OfferEntity& offer) override {
    // Other kinds survive the closing of their window and stay on offer.
    if (offer.Settings()->Value->durationType == EOfferDurationType::OneShot) {
      offer.IsDestroyed(true);
    }
  }
};

// Nobody loses an offer while he looks at it.
class OfferTimerSystem final : public core::IntervalUpdateSystem {
 public:
  OfferTimerSystem(core::ITimeProvider& timeProvider, const OfferUtils& offers, OffersState& state)
      : IntervalUpdateSystem(timeProvider, 1),
        _timeProvider(timeProvider),
        _offers(offers),
        _state(state) {}

 private:
  void UpdateInterval() override {
    const int64_t now = UnixSeconds(_timeProvider);
    // The list is a copy, so marking offers Destroyed doesn't disturb the loop.
    for (OfferEntity* offer : _offers.GetOffers()) {
      if (!offer->HasStartTime()) continue;
      // Has to come before the end is worked out, which reads the start time again.
      if (offer->StartTime()->Seconds > now) BeginNow(*offer, now);
      const int64_t end = offer->StartTime()->Seconds + offer->Settings()->Value->duration;
      // With start 1000 and duration 60, at 1030 the reminder is 30. From 1060 on the offer is
      // destroyed, unless its window is open: then the reminder stays at 0 until a later check
      // finds it closed.
      if (now < end || offer->IsOpen()) {
        offer->ReplaceTimeReminder(std::max<int64_t>(end - now, 0));
      } else {
        offer->IsDestroyed(true);
        TellUnavailable(*offer, expired);
      }
    }
  }

  // The clock was ahead when it began.
  void BeginNow(OfferEntity& offer, int64_t now) {
    offer.ReplaceStartTime(now);
    // Records the new start only if there was a record before, so offers that aren't saved stay
    // out of the state.
    if (_state.Remove(offer.Guid()->Value)) _state.Add(offer.Guid()->Value, now);
  }

  core::ITimeProvider& _timeProvider;
  const OfferUtils& _offers;
  OffersState& _state;
};

class PurchasedOfferSystem final : public AOfferReactiveSystem {
 public:
  PurchasedOfferSystem(ecs::OfferContext& context, const OfferUtils& offers,
                       AccrueOfferService& accrueService)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Purchased().Added()),
        _accrueService(accrueService) {}

 private:
  void Execute(OfferEntity& offer) override {
    // The products come from the settings on the entity, so this has to run while the bought offer
    // still has them.
    _accrueService.Accrue(offer.Settings()->Value->categories);
  }

  AccrueOfferService& _accrueService;
};

class DestroyPurchasedOfferSystem final : public AOfferReactiveSystem {
 public:
  DestroyPurchasedOfferSystem(ecs::OfferContext& context, const OfferUtils& offers,
                              OffersState& state, core::ITimeProvider& timeProvider)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Purchased().Added()),
        _state(state),
        _timeProvider(timeProvider) {}

 private:
  void Execute(OfferEntity& offer) override {
    // Marked first, so that the query below leaves this offer out and it is told as purchased, not
    // as group_disabled.
    offer.IsDestroyed(true);
    // From now on IsAlreadyPurchased turns down this offer and its whole category.
    _state.AddPurchase(offer.Guid()->Value, UnixSeconds(_timeProvider));
    if (offer.HasCategory()) {
      for (OfferEntity* other : _offers.GetOffersInCategory(offer.Category()->Value)) {
        other->IsDestroyed(true);
        TellUnavailable(*other, group_disabled);
      }
    }
    TellUnavailable(offer, purchased);
  }

  OffersState& _state;
  core::ITimeProvider& _timeProvider;
};

class ADestroyedOfferSystem : public AOfferReactiveSystem {
 public:
  ADestroyedOfferSystem(ecs::OfferContext& context, const OfferUtils& offers)
      : AOfferReactiveSystem(context, offers, OfferMatcher::Destroyed().Added()) {}

 private:
  // Subclasses read the Guid without asking, so entities without one are kept out here.
  bool Filter(OfferEntity& offer) final { return offer.IsDestroyed() && offer.HasGuid(); }
};

// The next one takes its place.
class ActiveOfferFromCategoryAfterDestroySystem final : public ADestroyedOfferSystem {
 public:
  using ADestroyedOfferSystem::ADestroyedOfferSystem;

 private:
  void Execute(OfferEntity& offer) override {
    if (!offer.HasCategory()) return;
    const std::string& category = offer.Category()->Value;
    // The destroyed offer no longer counts, so this finds only a living one. If an inactive offer
    // was destroyed, the active one simply stays.
    if (_offers.GetActiveOfferInCategory(category)) return;
    OfferEntity* next = _offers.GetMostPriorityInactiveOfferInCategory(category);
    // After a purchase the whole category is destroyed, so there is no next one.
    if (next) next->IsActive(true);
  }
};

class RemoveOfferStateSystem final : public ADestroyedOfferSystem {
 public:
  RemoveOfferStateSystem(ecs::OfferContext& context, const OfferUtils& offers, OffersState& state)
      : ADestroyedOfferSystem(context, offers), _state(state) {}

 private:
  // Whatever ended the offer, it must not be restored at the next start.
  void Execute(OfferEntity& offer) override { _state.Remove(offer.Guid()->Value); }

  OffersState& _state;
};

}  // namespace

// Only queues the command; the entity appears when CreateOfferCommandSystem runs. The start time
// is left at 0 because that system takes it from the clock.
void CreateNewOffer(core::IGameCommandBuffer& commandBuffer, std::string id) {
  commandBuffer.Create<CreateOfferCmd>() = {.Id = std::move(id), .IsNew = true};
}
// IsNew stays false, so the given start time is kept and nothing is written to the state. The time
// is used only if the offer has a timer.
void CreateRestoreOffer(core::IGameCommandBuffer& commandBuffer, std::string id,
                        int64_t startTimeS) {
  commandBuffer.Create<CreateOfferCmd>() = {.Id = std::move(id), .StartTimeS = startTimeS};
}

OfferSystems::OfferSystems(ecs::OfferContext& context, core::IGameCommandBuffer& commandBuffer,
                           core::ITimeProvider& timeProvider, const OffersDatabase& database,
                           OffersState& state, AccrueOfferService& accrueService)
    : _offers(context) {
  // Comes before creation, so an offer made in this update opens its window in the next one at the
  // earliest, after its rivals have been sorted out.
  Add(std::make_unique<ShowOfferSystem>(context, _offers));
  // Before all that may end an offer: who has paid gets his goods.
  Add(std::make_unique<PurchasedOfferSystem>(context, _offers, accrueService));
  // Before creation, so a command for the same category in this update already finds the purchase
  // recorded.
  Add(std::make_unique<DestroyPurchasedOfferSystem>(context, _offers, state, timeProvider));
  Add(std::make_unique<CreateOfferCommandSystem>(context, commandBuffer, timeProvider, database,
                                                 state));
  Add(std::make_unique<ActiveOffersSystem>(context, _offers));
  // Follows ActiveOffersSystem and precedes the removal of WaitShow, since each of the three
  // reacts to what the one before it changed.
  Add(std::make_unique<InactiveOffersWithLowPrioritySystem>(context, _offers));
  Add(std::make_unique<RemoveWaitShowFromInactiveOfferSystem>(context, _offers));
  Add(std::make_unique<RemoveNewFlagFromOfferSystem>(context, _offers));
  Add(std::make_unique<DestroyClosedOfferSystem>(context, _offers));
  Add(std::make_unique<OfferTimerSystem>(timeProvider, _offers, state));
  // This and the next system come after all those that mark offers Destroyed, so they can respond
  // in the same update.
  Add(std::make_unique<ActiveOfferFromCategoryAfterDestroySystem>(context, _offers));
  Add(std::make_unique<RemoveOfferStateSystem>(context, _offers, state));
  Add(std::make_unique<ecs::OfferEventSystems>(context));
  // Last, because the systems above still read Guid and Category of destroyed offers.
  Add(std::make_unique<ecs::OfferCleanupSystems>(context));
}

}  // namespace economy

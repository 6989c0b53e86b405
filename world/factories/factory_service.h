#pragma once

namespace config {
class IFactoriesBase;
struct FactoryVo;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class GameEntity;
class WalletEntity;
}  // namespace ecs

namespace world {

// For one more batch of what it makes.
bool HasRoom(const config::FactoryVo& factory, const ecs::WalletEntity& stock);

class IFactoryService {
 public:
  virtual ~IFactoryService() = default;
  // Bought, fed, and with room for what it makes.
  virtual bool CanStartProduce(const ecs::GameEntity& factory) = 0;
};

class FactoryService final : public IFactoryService {
 public:
  FactoryService(economy::ICurrencyService& currencyService,
                 const config::IFactoriesBase& factoriesBase)
      : _currencyService(currencyService), _factoriesBase(factoriesBase) {}
  bool CanStartProduce(const ecs::GameEntity& factory) override;

 private:
  economy::ICurrencyService& _currencyService;
  const config::IFactoriesBase& _factoriesBase;
};

}  // namespace world

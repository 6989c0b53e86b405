#pragma once

namespace config {
class IAttributesBase;
}
namespace ecs {
class AttributeContext;
class AttributeEntity;
class GameEntity;
}  // namespace ecs

namespace combat {

class IAttributeService {
 public:
  virtual ~IAttributeService() = default;
  // The attributes of the entity, made after its AttributeId when it has none yet. Null when no
  // such attributes are configured.
  virtual ecs::AttributeEntity* Initialize(ecs::GameEntity& entity) = 0;
};

class AttributeService final : public IAttributeService {
 public:
  AttributeService(ecs::AttributeContext& attributes, const config::IAttributesBase& attributesBase)
      : _attributes(attributes), _attributesBase(attributesBase) {}

  ecs::AttributeEntity* Initialize(ecs::GameEntity& entity) override;

 private:
  ecs::AttributeContext& _attributes;
  const config::IAttributesBase& _attributesBase;
};

}  // namespace combat

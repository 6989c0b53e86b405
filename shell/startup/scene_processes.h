// Steps that load and unload scenes, and bring them to life.
#pragma once

#include <string>

#include "engine/scene.h"
#include "shell/startup/process.h"

namespace di {
class Container;
}

namespace shell {

struct SceneUtils {
  // Throws when none is loaded.
  static engine::Scene& GetSceneByName(std::string_view sceneName);
  // Wakes the object that carries the scene's scope, which makes its container. Null when that
  // failed; the error was told.
  static di::Container* ActiveSceneScope(engine::Scene& scene);
};

// Something that the engine does over some frames.
class AAsyncProcess : public IProcess, public ui::IProgressable {
 public:
  void Do(std::function<void()> complete) final;
  float Progress() const final { return _operation ? _operation->Progress() : 0; }

 protected:
  virtual std::shared_ptr<engine::AsyncOperation> InternalExecuteAsync() = 0;

 private:
  std::shared_ptr<engine::AsyncOperation> _operation;
};

class LoadingProcess final : public AAsyncProcess {
 public:
  LoadingProcess(std::string sceneName, engine::SceneLoadMode mode)
      : _sceneName(std::move(sceneName)), _mode(mode) {}

 protected:
  std::shared_ptr<engine::AsyncOperation> InternalExecuteAsync() override;

 private:
  std::string _sceneName;
  engine::SceneLoadMode _mode;
};

class SceneUnloadProcess final : public AAsyncProcess {
 public:
  explicit SceneUnloadProcess(std::string sceneName) : _sceneName(std::move(sceneName)) {}

 protected:
  std::shared_ptr<engine::AsyncOperation> InternalExecuteAsync() override;

 private:
  std::string _sceneName;
};

// Frees assets that nobody uses any more.
class ResourceUnloadProcess final : public AAsyncProcess {
 protected:
  std::shared_ptr<engine::AsyncOperation> InternalExecuteAsync() override;
};

// Unloads a scene and then what only it used.
class UnloadProcess final : public IProcess {
 public:
  explicit UnloadProcess(std::string sceneName) : _scene(std::move(sceneName)) {}
  void Do(std::function<void()> complete) override;

 private:
  SceneUnloadProcess _scene;
  ResourceUnloadProcess _resources;
};

class SetBackgroundPriorityProcess final : public IProcess {
 public:
  explicit SetBackgroundPriorityProcess(engine::LoadingPriority priority) : _priority(priority) {}
  void Do(std::function<void()> complete) override;

 private:
  engine::LoadingPriority _priority;
};

class SetActiveSceneProcess final : public IProcess, public ui::IProgressable {
 public:
  explicit SetActiveSceneProcess(std::string name) : _name(std::move(name)) {}
  void Do(std::function<void()> complete) override;
  float Progress() const override { return 0.5f; }

 private:
  std::string _name;
};

// The children find the main scene's services too.
class RunActiveSceneScopesProcess final : public IProcess, public ui::IProgressable {
 public:
  RunActiveSceneScopesProcess(std::string mainSceneName, std::vector<std::string> childSceneNames)
      : _mainSceneName(std::move(mainSceneName)), _childSceneNames(std::move(childSceneNames)) {}
  ~RunActiveSceneScopesProcess() override { _waking.Dispose(); }
  void Do(std::function<void()> complete) override;
  float Progress() const override { return _isCompleted ? 1 : 0; }

 private:
  void Wake(const std::function<void()>& complete);

  std::string _mainSceneName;
  std::vector<std::string> _childSceneNames;
  engine::Subscription _waking;
  bool _isCompleted = false;
};

}  // namespace shell

#!/usr/bin/env python3
"""Writes the C++ of the contexts from their tables; the build runs it.

    generate_contexts.py <runtime/contexts> <output folder>

The tables are read into Components and Contexts, checked, and written out: declarations into light
headers, everything else into sources. What is the same for all contexts is no text here but ordinary
templates in runtime/contexts/.
"""
import re
import sys
from collections import defaultdict
from pathlib import Path


class Problem(Exception):
    """A mistake in a table: printed as file:line: what was expected."""


class Line:
    def __init__(self, path, number, text):
        self.path, self.number = path, number
        self.cells = re.split(r"\s{2,}", text.strip())
        self.text = text.strip()

    def fail(self, message):
        raise Problem(f"{self.path}:{self.number}: {message}")


def read_lines(path):
    for number, text in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        if text.strip() and not text.lstrip().startswith("#"):
            yield Line(path, number, text)


# --- types of fields -----------------------------------------------------------------------------


class Type:
    """A field's type: as stored, as passed, and whether a component must let go of it."""

    def __init__(self, stored, plain=False, holds=False, is_object=False, header=None):
        self.stored = stored
        self.plain = plain
        self.passed = stored if plain else f"const {stored}&"
        self.holds = holds
        self.is_object = is_object
        self.header = header  # what its text needs to know of it


class Types:
    PLAIN = {"bool": "bool", "int": "int", "int64": "int64_t", "float": "float", "double": "double"}
    HELD = {
        "ref": "engine::Ref<{0}>",
        "shared": "std::shared_ptr<{0}>",
        "record": "std::shared_ptr<const {0}>",
    }

    def __init__(self, path):
        self.named = {}
        self.headers, self.name_headers, self.declared = set(), set(), defaultdict(set)
        for line in read_lines(path):
            if len(line.cells) not in (3, 4):
                line.fail("expected: type  namespace  how it is held  [header]")
            self.add(line, *line.cells)

    def add(self, line, name, namespace, held, header=None):
        full = f"{namespace}::{name}"
        if held == "value":
            if not header:
                line.fail(f"{name} is held by value and needs its header")
            self.headers.add(header)
            self.named[name] = Type(full)
            return
        if held.startswith("enum "):
            self.declared[namespace].add(f"enum class {name} : {held[5:]};")
            self.named[name] = Type(full, plain=True)
            self.name_headers.update([header] if header else [])
        elif held == "struct":
            self.declared[namespace].add(f"struct {name};")
            self.named[name] = Type(full, header=header)
        elif held in self.HELD:
            keyword = "struct" if held == "record" else "class"
            self.declared[namespace].add(f"{keyword} {name};")
            is_object = held in ("shared", "record")
            self.named[name] = Type(self.HELD[held].format(full), holds=True, is_object=is_object, header=header)
        else:
            line.fail(f"'{held}' is no way to hold a value; see the head of this file")

    def find(self, line, text):
        if text in self.PLAIN:
            return Type(self.PLAIN[text], plain=True)
        if text == "string":
            return Type("std::string")
        if text.endswith("[]"):
            return Type(f"foundation::ArrayRef<{self.find(line, text[:-2]).stored}>", holds=True)
        match = re.fullmatch(r"(list|set|map)<(.+)>", text)
        if match:
            parts = [self.find(line, part.strip()) for part in match[2].split(",")]
            inner = ", ".join(part.stored for part in parts)
            if match[1] == "map":
                return Type(f"foundation::OrderedMap<{inner}>", holds=True)
            collection = {"list": "std::vector", "set": "foundation::OrderedSet"}[match[1]]
            return Type(f"std::shared_ptr<{collection}<{inner}>>", holds=True, header=parts[0].header)
        if text not in self.named:
            line.fail(f"unknown type '{text}'; add it to runtime/contexts/values.txt")
        return self.named[text]


# --- components and contexts ---------------------------------------------------------------------


class Field:
    def __init__(self, name, type):
        self.name, self.type = name, type
        self.parameter = f"new{name}"


MARKS = ("unique", "index", "primary index", "interface", "one frame", "destroys", "pooled", "late")


class Component:
    """One row of a table."""

    def __init__(self, line, name, content, marks, types, bases):
        self.line, self.name = line, name
        self.kind, self.fields, self.event = "value", [], None
        self.marks, self.bases, self.text = set(), [], None
        self.shared = False
        self.class_name = f"{name}Component"

        for mark in re.findall(r'(?:[^,"]|"[^"]*")+', marks):
            mark = mark.strip()
            if match := re.fullmatch(r'text "(.*)"', mark):
                self.text = match[1]
            elif match := re.fullmatch(r"is (\w+)", mark):
                if match[1] not in bases:
                    line.fail(f"unknown base '{match[1]}'; the bases are in shared.txt")
                self.bases.append(match[1])
            elif mark in MARKS:
                self.marks.add(mark)
            else:
                line.fail(f"unknown mark '{mark}'; expected {', '.join(MARKS)}, is ... or text ...")

        if content == "flag":
            self.kind = "flag"
        elif match := re.fullmatch(r"event (any )?(\w+) (added|removed)", content):
            self.kind = "listener"
            self.event = Event(bool(match[1]), match[2], match[3] == "removed")
        else:
            for part in re.findall(r"(?:[^,<]|<[^>]*>)+", content):
                match = re.fullmatch(r"(\w+): (.+)", part.strip())
                if not match:
                    line.fail(f"expected 'flag', 'shared', 'event ...' or 'Field: type', not '{part}'")
                self.fields.append(Field(match[1], types.find(line, match[2].strip())))
        inherited = {name for base in self.bases for name in bases[base]}
        self.own_fields = [field for field in self.fields if field.name not in inherited]
        if missing := inherited - {field.name for field in self.fields}:
            line.fail(f"{name} needs the fields of its base: {', '.join(sorted(missing))}")

    @property
    def holds(self):
        return any(field.type.holds for field in self.fields)

    @property
    def interface(self):
        return f"I{self.name}Entity" if self.shared or "interface" in self.marks else None

    def parameters(self):
        return ", ".join(f"{field.type.passed} {field.parameter}" for field in self.fields)

    def arguments(self):
        return ", ".join(field.parameter for field in self.fields)


class Event:
    def __init__(self, is_any, component_name, removed):
        self.any, self.component_name, self.removed = is_any, component_name, removed
        self.name = f"{'Any' if is_any else ''}{component_name}{'Removed' if removed else ''}"


class Slot:
    """A component's place in a context; marks may differ from context to context."""

    def __init__(self, index, component, marks, line):
        self.index, self.component, self.marks, self.line = index, component, marks, line
        self.name, self.kind = component.name, component.kind


class Context:
    def __init__(self, path):
        self.path, self.slots, self.event_order = path, [], None
        self.name = None

    def slot(self, name):
        return next((slot for slot in self.slots if slot.name == name), None)

    def of_kind(self, *kinds):
        return [slot for slot in self.slots if slot.kind in kinds]

    def marked(self, mark):
        return [slot for slot in self.slots if mark in slot.marks]


def read_shared(path, types):
    """The components of several contexts, and the hand-written bases of components."""
    lines = list(read_lines(path))
    start = next((i for i, line in enumerate(lines) if line.text == "bases"), None)
    if start is None or lines[0].text != "shared":
        raise Problem(f"{path}:1: expected the sections 'shared' and 'bases'")
    bases = {}
    for line in lines[start + 1 :]:
        bases[line.cells[0]] = re.findall(r"(\w+):", line.cells[1])
    shared = {}
    for line in lines[1:start]:
        name, content, marks = (line.cells + [""])[:3]
        shared[name] = Component(line, name, content, marks, types, bases)
        shared[name].shared = True
    return shared, bases


def read_context(path, types, shared, bases):
    context = Context(path)
    lines = list(read_lines(path))
    if not lines or not lines[0].text.startswith("context "):
        raise Problem(f"{path}:1: expected 'context <Name>' before the components")
    context.name = lines[0].text.split()[1]
    for line in lines[1:]:
        if line.text.startswith("event order:"):
            context.event_order = (line, line.text.split(":", 1)[1].split())
            continue
        if len(line.cells) not in (3, 4) or not line.cells[0].isdigit():
            line.fail("expected: index  Component  flag, shared, event ... or fields  [marks]")
        index, name, content, marks = (line.cells + [""])[:4]
        if int(index) != len(context.slots):
            line.fail(f"expected index {len(context.slots)}, not {index}")
        if context.slot(name):
            line.fail(f"{name} is in this table already")
        if content == "shared":
            if name not in shared:
                line.fail(f"{name} is not in shared.txt")
            component = shared[name]
            own = Component(line, name, "flag", marks, types, bases).marks
            context.slots.append(Slot(int(index), component, own | component.marks, line))
            continue
        if name in shared:
            line.fail(f"{name} is in shared.txt: expected 'shared'")
        component = Component(line, name, content, marks, types, bases)
        context.slots.append(Slot(int(index), component, component.marks, line))
    check_context(context)
    return context


def check_context(context):
    for slot in context.slots:
        if slot.marks & {"index", "primary index"} and len(slot.component.fields) != 1:
            slot.line.fail(f"{slot.name} is indexed and needs exactly one field")
        if "one frame" in slot.marks and slot.kind != "flag":
            slot.line.fail(f"{slot.name}: only flags can last one frame")
        if slot.kind != "listener":
            continue
        event = slot.component.event
        watched = context.slot(event.component_name)
        if not watched or watched.kind == "listener":
            slot.line.fail(f"no component {event.component_name} in this table")
        prefix = context.name if watched.component.shared else ""
        if slot.name != f"{prefix}{event.name}Listener":
            slot.line.fail(f"expected the name {prefix}{event.name}Listener")


def check_all(contexts, shared):
    """Classes live in one namespace: where two tables use a name, theirs get the context's."""
    owners = defaultdict(list)
    for context in contexts:
        for slot in context.slots:
            if not slot.component.shared:
                owners[slot.name].append((context, slot))
    for name, users in owners.items():
        if len(users) > 1:
            for context, slot in users:
                slot.component.class_name = f"{context.name}{name}Component"
    for name, component in shared.items():
        if sum(context.slot(name) is not None for context in contexts) < 2:
            component.line.fail(f"{name} is in fewer than two contexts: move it to its table")


def event_slots(context):
    """Listeners in the order in which their events are told."""
    listeners = context.of_kind("listener")
    if not context.event_order:
        return sorted(
            listeners,
            key=lambda slot: (slot.component.event.component_name.lower(), slot.component.event.removed),
        )
    line, names = context.event_order
    known = {slot.component.event.name: slot for slot in listeners}
    if sorted(names) != sorted(known):
        line.fail(f"expected each event once: {', '.join(sorted(known))}")
    return [known[name] for name in names]


# --- C++ -----------------------------------------------------------------------------------------


def file_text(origin, includes, body, is_header=True, namespace="ecs"):
    lines = "".join(f"#include {name}\n" if name[0] == "<" else f'#include "{name}"\n' for name in includes)
    guard = "#pragma once\n\n" if is_header else ""
    return (
        f"// Generated from runtime/contexts/{origin} by tools/generate_contexts.py.\n{guard}{lines}\n"
        + (f"namespace {namespace} {{\n\n{body}\n}}  // namespace {namespace}\n" if namespace else body)
    )


def values_header(types):
    body = ""
    for namespace in sorted(types.declared):
        body += f"namespace {namespace} {{\n" + "\n".join(sorted(types.declared[namespace])) + "\n}\n"
    collections = {"engine/ref.h", "foundation/array_ref.h", "foundation/ordered_map.h"}
    includes = ["<cstdint>", "<memory>", "<string>", "<vector>", *sorted(types.headers | collections)]
    return file_text("values.txt", includes, body, namespace=None)


# Components


def component_struct(component):
    text = f"struct {component.class_name} final : {', '.join(['IComponent', *component.bases])} {{\n"
    for field in component.own_fields:
        text += f"  {field.type.stored} {field.name}{'{}' if field.type.plain else ''};\n"
    if component.holds:
        text += "  void Dispose() override;\n"
    return text + "  std::string ToString() const override;\n};\n\n"


def component_source(component):
    """What a component prints, and what it lets go of when it leaves its entity."""
    pattern = component.text
    if pattern is None:
        is_plain_name = component.kind == "flag" or component.fields[0].type.is_object
        name = f"Is{component.name.removesuffix('Present')}" if component.kind == "flag" else component.name
        pattern = name if is_plain_name else f"{name}: {{0}}"
    values = [field.name for field in component.fields]

    def number(match):  # "{Final()}" stands for what the component answers, "{0}" for its first field
        values.append(match[1])
        return f"{{{len(values) - 1}}}"

    pattern = re.sub(r"\{(\w+\(\w*\))\}", number, pattern)
    text = f'"{pattern}"'
    if "{" in pattern:
        text = f"engine::Format({text}, {', '.join(f'TextOf({value})' for value in values)})"
    name = component.class_name
    source = f"std::string {name}::ToString() const {{ return {text}; }}\n"
    if component.holds:
        source += f"void {name}::Dispose() {{\n"
        if "pooled" in component.marks:
            source += "".join(f"  ReturnToPool({field.name}.AsObject());\n" for field in component.fields)
        source += "".join(f"  {field.name} = {{}};\n" for field in component.fields if field.type.holds) + "}\n"
    return source + "\n"


def members(component, index):
    """What an entity has for the component at this index."""
    name, type = component.name, component.class_name
    if component.kind == "flag":
        return f"  bool Is{name}() const {{ return HasComponent({index}); }}\n  void Is{name}(bool value);\n"
    parameters = component.parameters()
    return (
        f"  Maybe<{type}> {name}() const {{ return Maybe<{type}>(FindComponent({index})); }}\n"
        f"  bool Has{name}() const {{ return HasComponent({index}); }}\n"
        f"  void Add{name}({parameters});\n  void Replace{name}({parameters});\n  void Remove{name}();\n"
    )


def interface(component):
    """What all entity classes with the component have in common."""
    name, type = component.name, component.class_name
    if component.kind == "flag":
        parameters, reads, changes = "", {f"Is{name}()": "bool"}, [f"Is{name}(true)"]
    else:
        parameters, arguments = f", {component.parameters()}", component.arguments()
        reads = {f"{name}()": f"Maybe<{type}>", f"Has{name}()": "bool"}
        changes = [f"Add{name}({arguments})", f"Replace{name}({arguments})", f"Remove{name}()"]
    text = f"template <class T>\nconcept {component.interface} = requires(T& entity, const T& seen{parameters}) {{\n"
    text += "".join(f"  {{ seen.{read} }} -> std::same_as<{result}>;\n" for read, result in reads.items())
    return text + "".join(f"  entity.{change};\n" for change in changes) + "};\n\n"


def shared_header(shared):
    headers = [f"runtime/contexts/{name}.h" for name in ("component_bases", "component_values", "maybe")]
    body = "".join(component_struct(component) for component in shared.values())
    body += "".join(interface(component) for component in shared.values())
    return file_text("tables/shared.txt", ["<concepts>", *headers], body)


def shared_source(shared, types):
    includes = ["runtime/contexts/shared_components.h", "runtime/contexts/component_code.h"]
    body = "".join(component_source(component) for component in shared.values())
    return file_text("tables/shared.txt", includes + sorted(types.name_headers), body, is_header=False)


class Writer:
    """The files of one context."""

    def __init__(self, context, types):
        self.context, self.types = context, types
        self.name, self.entity = context.name, f"{context.name}Entity"
        self.lookup = f"{context.name}ComponentsLookup"

    def text(self, includes, body, is_header=True):
        body = body.replace("TEntity", self.entity)
        return file_text(f"tables/{self.context.path.name}", includes, body, is_header)

    def own_header(self, suffix):
        return f"runtime/contexts/{self.context.path.stem}_{suffix}.h"

    def callback(self, event):
        return f"On{self.name}{event.name}"

    def event_fields(self, event):
        return [] if event.removed else self.context.slot(event.component_name).component.fields

    def files(self):
        stem = self.context.path.stem
        yield f"{stem}_components.h", self.components_header()
        yield f"{stem}_entity.h", self.entity_header()
        yield f"{stem}_context.h", self.context_header()
        yield f"{stem}_systems.h", self.systems_header()
        yield f"{stem}_components.cpp", self.components_source()
        yield f"{stem}_entity.cpp", self.entity_source()
        yield f"{stem}_context.cpp", self.context_source()

    def components_header(self):
        body = f"class TEntity;\n\n// The index of each component.\nstruct {self.lookup} {{\n"
        body += "".join(f"  static constexpr int {slot.name} = {slot.index};\n" for slot in self.context.slots)
        body += (
            f"  static constexpr int TotalComponents = {len(self.context.slots)};\n\n"
            "  static const std::vector<std::string>& ComponentNames();\n"
            "  static const std::vector<std::type_index>& ComponentTypes();\n"
            "  // -1 for what is no component of this context.\n"
            "  static int GetComponentIndex(std::type_index type);\n"
            "  static int GetComponentIndex(const IComponent& component);\n};\n\n"
        )
        for slot in self.context.slots:
            component = slot.component
            if slot.kind == "listener":
                fields = self.event_fields(component.event)
                passed = "".join(f", {field.type.passed}" for field in fields)
                callback = self.callback(component.event)
                body += f"using {callback} = engine::Delegate<void(TEntity&{passed})>;\n"
                body += f"struct {component.class_name} final : ListenerComponent<TEntity, {callback}> {{}};\n\n"
            elif not component.shared:
                body += component_struct(component)
                body += interface(component) if component.interface else ""
        includes = ["<typeindex>", "runtime/contexts/listener_component.h", "runtime/contexts/shared_components.h"]
        return self.text(includes, body)

    def components_source(self):
        body = "".join(
            component_source(slot.component)
            for slot in self.context.slots
            if slot.kind != "listener" and not slot.component.shared
        )
        body += "namespace {\nconst ComponentTable& Table() {\n  static const ComponentTable table{{\n"
        for slot in self.context.slots:
            body += f'      {{"{slot.name}", typeid({slot.component.class_name})}},\n'
        body += (
            "  }};\n  return table;\n}\n}  // namespace\n\n"
            f"const std::vector<std::string>& {self.lookup}::ComponentNames() {{ return Table().names; }}\n"
            f"const std::vector<std::type_index>& {self.lookup}::ComponentTypes() {{ return Table().types; }}\n"
            f"int {self.lookup}::GetComponentIndex(std::type_index type) {{ return Table().IndexOf(type); }}\n"
            f"int {self.lookup}::GetComponentIndex(const IComponent& component) {{\n"
            "  return Table().IndexOf(typeid(component));\n}\n"
        )
        includes = [self.own_header("components"), "runtime/contexts/component_table.h", "runtime/contexts/component_code.h"]
        headers = {field.type.header for slot in self.context.slots for field in slot.component.fields}
        includes += sorted(self.types.name_headers | headers - {None})
        return self.text(includes, body, is_header=False)

    def entity_header(self):
        body = "class TEntity final : public Entity {\n public:\n"
        for slot in self.context.slots:
            name, component = slot.name, slot.component
            if slot.kind == "listener":
                event, type = component.event, component.class_name
                callback = self.callback(event)
                body += (
                    f"  Maybe<{type}> {name}() const {{ return Maybe<{type}>(FindComponent({slot.index})); }}\n"
                    f"  bool Has{name}() const {{ return HasComponent({slot.index}); }}\n"
                    f"  void Add{name}();\n  void Replace{name}();\n  void Remove{name}();\n"
                    f"  engine::Subscription Subscribe{event.name}({callback} value, bool invokeOnSubscribe);\n"
                    f"  void Unsubscribe{event.name}(int creationIndex, const {callback}& value);\n\n"
                )
                continue
            body += members(component, slot.index)
            if slot.kind == "value":
                body += (
                    f"  bool TryAdd{name}({component.parameters()});\n  bool TryRemove{name}();\n"
                    f"  void Copy{name}To(const {component.class_name}& copyComponent);\n"
                )
            body += "\n"
        body += (
            "  // Puts a copy on this entity. Listeners and components of other contexts are ignored.\n"
            "  void CopyComponentTo(const IComponent* component);\n"
            "  // Throws at the first component that the target has already.\n"
            "  void CopyTo(TEntity& copyToEntity) const;\n"
            "  void CopyTo(TEntity& copyToEntity, bool replaceExisting) const;\n"
            "  void CopyTo(TEntity& copyToEntity, bool replaceExisting, std::span<const int> indices) const;\n};\n"
        )
        return self.text([self.own_header("components"), "runtime/ecs/entity.h"], body)

    def entity_source(self):
        interfaces = [slot.component.interface for slot in self.context.slots if slot.component.interface]
        body = "// Loops over many read whole cache lines of them.\n"
        body += "static_assert(sizeof(TEntity) == sizeof(Entity));\n"
        body += "".join(f"static_assert({name}<TEntity>);\n" for name in interfaces) + "\n"
        for slot in self.context.slots:
            body += {"flag": self.flag, "value": self.value, "listener": self.listener}[slot.kind](slot)
        body += "void TEntity::CopyComponentTo(const IComponent* component) {\n  if (!component) return;\n"
        body += f"  switch ({self.lookup}::GetComponentIndex(*component)) {{\n"
        for slot in self.context.slots:
            if slot.kind == "flag":
                body += f"    case {slot.index}: return Is{slot.name}(true);\n"
            elif slot.kind == "value":
                type = slot.component.class_name
                body += f"    case {slot.index}: return Copy{slot.name}To(static_cast<const {type}&>(*component));\n"
        body += (
            "  }\n}\n\n"
            "void TEntity::CopyTo(TEntity& copyToEntity) const { CopyComponents(*this, copyToEntity); }\n\n"
            "void TEntity::CopyTo(TEntity& copyToEntity, bool replaceExisting) const {\n"
            "  CopyComponents(*this, copyToEntity, replaceExisting);\n}\n\n"
            "void TEntity::CopyTo(TEntity& copyToEntity, bool replaceExisting,\n"
            "                     std::span<const int> indices) const {\n"
            "  CopyComponents(*this, copyToEntity, replaceExisting, indices);\n}\n"
        )
        return self.text([self.own_header("entity"), "runtime/contexts/entity_code.h"], body, is_header=False)

    def flag(self, slot):
        shared = f"SharedFlag<{slot.component.class_name}>()"
        return f"void TEntity::Is{slot.name}(bool value) {{ SetFlag(*this, {slot.index}, value, {shared}); }}\n\n"

    def value(self, slot):
        name, component, index = slot.name, slot.component, slot.index
        type, parameters, arguments = component.class_name, component.parameters(), component.arguments()
        assignments = "".join(f"  component.{field.name} = {field.parameter};\n" for field in component.fields)
        copied = ", ".join(f"CopyOf(copyComponent.{field.name})" for field in component.fields)
        return (
            f"static {type}& New{name}(TEntity& entity, {parameters}) {{\n"
            f"  auto& component = entity.CreateComponent<{type}>({index});\n{assignments}  return component;\n}}\n"
            f"void TEntity::Add{name}({parameters}) {{ AddComponent({index}, New{name}(*this, {arguments})); }}\n"
            f"bool TEntity::TryAdd{name}({parameters}) {{\n"
            f"  if (Has{name}()) return false;\n  Add{name}({arguments});\n  return true;\n}}\n"
            f"void TEntity::Replace{name}({parameters}) {{\n"
            f"  ReplaceComponent({index}, New{name}(*this, {arguments}));\n}}\n"
            f"void TEntity::Remove{name}() {{ RemoveComponent({index}); }}\n"
            f"bool TEntity::TryRemove{name}() {{ return TryRemoveComponent(*this, {index}); }}\n"
            f"void TEntity::Copy{name}To(const {type}& copyComponent) {{ Replace{name}({copied}); }}\n\n"
        )

    def listener(self, slot):
        name, type, index, event = slot.name, slot.component.class_name, slot.index, slot.component.event
        callback, watched = self.callback(event), self.context.slot(event.component_name)
        present = f"{'!' if event.removed else ''}HasComponent({watched.index})"
        return (
            f"void TEntity::Add{name}() {{ AddComponent({index}, CreateComponent<{type}>({index})); }}\n"
            f"void TEntity::Replace{name}() {{ TouchComponent(*this, {index}); }}\n"
            f"void TEntity::Remove{name}() {{ RemoveComponent({index}); }}\n"
            f"engine::Subscription TEntity::Subscribe{event.name}({callback} value, bool invokeOnSubscribe) {{\n"
            f"  auto& listener = Has{name}() ? *{name}() : CreateComponent<{type}>({index});\n"
            f"  engine::Subscription subscription = Subscribe(*this, {index}, listener, value);\n"
            f"  if (invokeOnSubscribe && {present}) {{\n"
            f"    InvokeFirst(subscription, value, {', '.join(['*this', *self.current(event, '')])});\n"
            "  }\n  return subscription;\n}\n"
            f"void TEntity::Unsubscribe{event.name}(int creationIndex, const {callback}& value) {{\n"
            f"  ecs::Unsubscribe(*this, {index}, creationIndex, value);\n}}\n\n"
        )

    def current(self, event, entity):
        """The values that an event tells."""
        return [f"{entity}{event.component_name}()->{field.name}" for field in self.event_fields(event)]

    def context_header(self):
        name = self.name
        body = (
            f"class {name}Context final : public Context<TEntity> {{\n public:\n  {name}Context();\n"
            "  // A new entity with copies of the components at these indices.\n"
            "  TEntity& CloneEntity(const TEntity& entity, bool replaceExisting, std::span<const int> indices);\n"
        )
        for slot in self.context.marked("unique"):
            component = slot.component
            body += f"\n  MaybeEntity<TEntity> {slot.name}Entity();\n"
            if slot.kind == "flag":
                body += (
                    f"  bool Is{slot.name}() {{ return {slot.name}Entity() != nullptr; }}\n"
                    f"  // Creates an entity for it, or destroys the one that has it.\n  void Is{slot.name}(bool value);\n"
                )
                continue
            type, parameters = component.class_name, component.parameters()
            body += (
                f"  Maybe<{type}> {slot.name}();\n"
                f"  bool Has{slot.name}() {{ return {slot.name}Entity() != nullptr; }}\n"
                f"  TEntity& Set{slot.name}({parameters});\n  void Replace{slot.name}({parameters});\n"
                f"  // Destroys its entity.\n  void Remove{slot.name}();\n"
            )
        body += (
            "};\n\n// One matcher for each component; AllOf, AnyOf and NoneOf combine them.\n"
            f"class {name}Matcher : public Matcher<TEntity> {{\n public:\n"
        )
        body += "".join(
            f"  static const Matcher& {slot.name}() {{ return Of({slot.index}); }}\n" for slot in self.context.slots
        )
        body += "\n private:\n  static const Matcher& Of(int index);\n};\n\n"
        body += "".join(f"{self.lookup_declaration(slot)};\n" for slot in self.indexed())
        body += f"void AddEntityIndices({name}Context& context);\n"
        return self.text([self.own_header("entity"), "runtime/ecs/context.h"], body)

    def indexed(self):
        return [slot for slot in self.context.slots if slot.marks & {"index", "primary index"}]

    def lookup_declaration(self, slot):
        key = f"{self.name}Context& context, {slot.component.fields[0].type.passed} value"
        if "primary index" in slot.marks:
            return f"TEntity* GetEntityWith{slot.name}({key})"
        return f"Entities<TEntity> GetEntitiesWith{slot.name}({key})"

    def context_source(self):
        name, lookup = self.name, self.lookup
        body = (
            f'{name}Context::{name}Context()\n    : Context({{"{name}", {lookup}::ComponentNames(), '
            f"{lookup}::ComponentTypes()}}) {{}}\n\n"
            f"TEntity& {name}Context::CloneEntity(const TEntity& entity, bool replaceExisting,\n"
            "    std::span<const int> indices) {\n  TEntity& clone = CreateEntity();\n"
            "  entity.CopyTo(clone, replaceExisting, indices);\n  return clone;\n}\n\n"
            f"const Matcher<TEntity>& {name}Matcher::Of(int index) {{\n"
            f"  static const auto matchers = ComponentMatchers<TEntity>({lookup}::ComponentNames());\n"
            "  return matchers[index];\n}\n\n"
        )
        for slot in self.context.marked("unique"):
            body += self.unique(slot)
        add = ""
        for slot in self.indexed():
            field = slot.component.fields[0]
            kind = "PrimaryEntityIndex" if "primary index" in slot.marks else "EntityIndex"
            type = f"{kind}<TEntity, {field.type.stored}>"
            find = "GetEntity" if "primary index" in slot.marks else "GetEntities"
            body += (
                f"{self.lookup_declaration(slot)} {{\n"
                f"  return static_cast<{type}&>(context.GetEntityIndex({slot.index})).{find}(value);\n}}\n\n"
            )
            add += (
                f"  context.AddEntityIndex(std::make_unique<{type}>(\n"
                f"      {slot.index}, context.GetGroup({name}Matcher::{slot.name}()),\n"
                f"      KeyOf<TEntity, &{slot.component.class_name}::{field.name}, {slot.index}>));\n"
            )
        body += f"void AddEntityIndices({name}Context&{' context' if add else ''}) {{\n{add}}}\n\n"
        body += self.event_systems() + self.cleanup_systems()
        includes = ["context", "systems"]
        return self.text(
            [self.own_header(part) for part in includes] + ["runtime/contexts/context_code.h"], body, is_header=False
        )

    def unique(self, slot):
        name, component, context = slot.name, slot.component, f"{self.name}Context"
        text = (
            f"MaybeEntity<TEntity> {context}::{name}Entity() {{\n"
            f'  return {{GetGroup({self.name}Matcher::{name}()).GetSingleEntity(), "{name}"}};\n}}\n'
        )
        if slot.kind == "flag":
            return text + (
                f"void {context}::Is{name}(bool value) {{\n  TEntity* entity = {name}Entity();\n"
                "  if (value == (entity != nullptr)) return;\n  if (value) {\n"
                f"    CreateEntity().Is{name}(true);\n  }} else {{\n    entity->Destroy();\n  }}\n}}\n\n"
            )
        type, parameters, arguments = component.class_name, component.parameters(), component.arguments()
        return text + (
            f"Maybe<{type}> {context}::{name}() {{\n  TEntity* entity = {name}Entity();\n"
            f"  return entity ? entity->{name}() : Maybe<{type}>();\n}}\n"
            f"TEntity& {context}::Set{name}({parameters}) {{\n"
            f'  if (Has{name}()) ThrowUniqueIsSet(*this, "{name}", typeid({type}));\n'
            f"  TEntity& entity = CreateEntity();\n  entity.Add{name}({arguments});\n  return entity;\n}}\n"
            f"void {context}::Replace{name}({parameters}) {{\n  if (TEntity* entity = {name}Entity()) {{\n"
            f"    entity->Replace{name}({arguments});\n  }} else {{\n    Set{name}({arguments});\n  }}\n}}\n"
            f"void {context}::Remove{name}() {{\n"
            f"  if (TEntity* entity = {name}Entity()) entity->Destroy();\n}}\n\n"
        )

    def systems_header(self):
        body = ""
        if self.context.of_kind("listener"):
            body += (
                "// Tell listeners what happened since the last run.\n"
                f"class {self.name}EventSystems final : public Systems {{\n public:\n"
                f"  explicit {self.name}EventSystems({self.name}Context& context);\n}};\n\n"
            )
        body += (
            "// Clear the flags that last one frame, then destroy what was flagged for it.\n"
            f"class {self.name}CleanupSystems final : public Systems {{\n public:\n"
            f"  explicit {self.name}CleanupSystems({self.name}Context& context);\n}};\n"
        )
        return self.text([self.own_header("context"), "runtime/ecs/systems.h"], body)

    def event_systems(self):
        if not self.context.of_kind("listener"):
            return ""
        text = f"{self.name}EventSystems::{self.name}EventSystems({self.name}Context& context) {{\n"
        text += "  AddEventSystems<TEntity>(*this, context, {\n"
        for slot in event_slots(self.context):
            event = slot.component.event
            watched = self.context.slot(event.component_name)
            change = f"EventType::{'Removed' if event.removed else 'Added'}"
            target = "EventTarget::Any" if event.any else "EventTarget::Self"
            phase = "ExecutionType::LateUpdate" if "late" in slot.marks else "ExecutionType::Update"
            arguments = ", ".join(["entity", *self.current(event, "entity.")])
            text += (
                f"      {{{watched.index}, {change}, {slot.index}, {target}, {phase},\n"
                f"       [](TEntity& listener, TEntity& entity) {{ listener.{slot.name}()->Invoke({arguments}); }}}},\n"
            )
        return text + "  });\n}\n\n"

    def cleanup_systems(self):
        flags = self.context.marked("one frame")
        destroyed = self.context.marked("destroys")
        text = f"{self.name}CleanupSystems::{self.name}CleanupSystems({self.name}Context&"
        text += " context) {\n" if flags or destroyed else ") {\n"
        for slot in flags:
            text += f"  Add(std::make_unique<RemoveFlagSystem<TEntity>>(context, {self.name}Matcher::{slot.name}(), {slot.index}));\n"
        for slot in destroyed:
            text += f"  Add(std::make_unique<DestroyEntitiesSystem<TEntity>>(context, {self.name}Matcher::{slot.name}(), {slot.index}));\n"
        return text + "}\n"


def contexts_header(contexts):
    names = [context.name for context in contexts]
    body = "".join(f"class {name}Context;\n" for name in names)
    body += (
        "\n// All contexts of one game, with their entity indices.\nclass Contexts {\n public:\n"
        "  explicit Contexts(std::string name = {});\n  ~Contexts();\n"
        "  // Made at first use. The game has one of its own and does not use this.\n"
        "  static Contexts& SharedInstance();\n"
        "  // None: the next use makes a new one.\n"
        "  static void SharedInstance(std::unique_ptr<Contexts> instance);\n\n"
    )
    body += "".join(f"  {name}Context& {name}() const {{ return *_{name.lower()}; }}\n" for name in names)
    body += (
        f"  std::array<ContextBase*, {len(names)}> AllContexts() const;\n"
        "  const std::string& Name() const { return _name; }\n\n"
        "  // Destroys all entities.\n  void Reset();\n\n private:\n"
    )
    body += "".join(f"  std::unique_ptr<{name}Context> _{name.lower()};\n" for name in names)
    body += "  std::string _name;\n};\n"
    return file_text("tables", ["<array>", "<memory>", "<string>"], "class ContextBase;\n" + body)


def contexts_source(contexts):
    names = [context.name for context in contexts]
    body = "Contexts::Contexts(std::string name)\n    : "
    body += ",\n      ".join(f"_{name.lower()}(std::make_unique<{name}Context>())" for name in names)
    body += ",\n      _name(std::move(name)) {\n"
    body += "".join(f"  AddEntityIndices(*_{name.lower()});\n" for name in names)
    body += "}\n\nContexts::~Contexts() = default;\n\n"
    body += f"std::array<ContextBase*, {len(names)}> Contexts::AllContexts() const {{\n  return {{"
    body += ", ".join(f"_{name.lower()}.get()" for name in names) + "};\n}\n\n"
    body += (
        "void Contexts::Reset() {\n  for (ContextBase* context : AllContexts()) context->Reset();\n}\n\n"
        "static std::unique_ptr<Contexts>& Shared() {\n  static std::unique_ptr<Contexts> shared;\n  return shared;\n}\n\n"
        "Contexts& Contexts::SharedInstance() {\n  if (!Shared()) Shared() = std::make_unique<Contexts>();\n"
        "  return *Shared();\n}\n\n"
        "void Contexts::SharedInstance(std::unique_ptr<Contexts> instance) { Shared() = std::move(instance); }\n"
    )
    includes = ["contexts", *(f"{context.path.stem}_context" for context in contexts)]
    return file_text("tables", [f"runtime/contexts/{name}.h" for name in includes], body, is_header=False)


# --- main ----------------------------------------------------------------------------------------


def write(path, text):
    """Only what changed, so that the rest is not compiled again."""
    if not path.exists() or path.read_text(encoding="utf-8") != text:
        path.write_text(text, encoding="utf-8")


def main(folder, output):
    types = Types(folder / "values.txt")
    tables = sorted((folder / "tables").glob("*.txt"))
    shared, bases = read_shared(folder / "tables" / "shared.txt", types)
    contexts = [read_context(path, types, shared, bases) for path in tables if path.stem != "shared"]
    check_all(contexts, shared)

    output.mkdir(parents=True, exist_ok=True)
    write(output / "component_values.h", values_header(types))
    write(output / "shared_components.h", shared_header(shared))
    write(output / "shared_components.cpp", shared_source(shared, types))
    write(output / "contexts.h", contexts_header(contexts))
    write(output / "contexts.cpp", contexts_source(contexts))
    for context in contexts:
        for name, text in Writer(context, types).files():
            write(output / name, text)


if __name__ == "__main__":
    try:
        main(Path(sys.argv[1]), Path(sys.argv[2]))
    except Problem as problem:
        sys.exit(str(problem))

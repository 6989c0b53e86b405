/*
 * Turns a vertex and a fragment shader into a linked program and remembers where each variable
 * lives in it. The constructor compiles, links, looks up the places and ties the samplers to their
 * fixed texture units, and leaves the program in use. Set writes to whatever program is in use at
 * that moment, with the places of this one, so Use must come before it.
 */
#include "engine/gfx/gpu_program.h"

#include <epoxy/gl.h>
#include <stdexcept>
#include <string>

namespace engine {

namespace {

using Variable = GpuProgram::Variable;

// The texts must match the uniforms' names in the shaders. Their order is free, as places are
// stored by the variable's value.
constexpr std::pair<Variable, const char*> Names[] = {{Variable::ViewProjection, "viewProjection"},
                                                      {Variable::Horizon, "horizon"},
                                                      {Variable::Zenith, "zenith"},
                                                      {Variable::Forward, "forward"},
                                                      {Variable::Right, "right"},
                                                      {Variable::Up, "up"},
                                                      {Variable::ToShadow, "toShadow"},
                                                      {Variable::ToCover, "toCover"},
                                                      {Variable::ShadowTexel, "shadowTexel"},
                                                      {Variable::Eye, "eye"},
                                                      {Variable::ToSun, "toSun"},
                                                      {Variable::Sun, "sun"},
                                                      {Variable::Sky, "sky"},
                                                      {Variable::Ground, "ground"},
                                                      {Variable::Fog, "fog"},
                                                      {Variable::Surface, "surface"},
                                                      {Variable::FlatColor, "flatColor"},
                                                      {Variable::Nearer, "nearer"},
                                                      {Variable::Swollen, "swollen"},
                                                      {Variable::ToScreen, "toScreen"},
                                                      {Variable::Clip, "clip"}};
// A variable added to the enumeration without a name here stops the build; its place would
// otherwise stay unset.
static_assert(std::size(Names) == static_cast<size_t>(Variable::Count));

// The version line is put in front as a piece of its own, so a source must not bring one.
GLuint Compile(GLenum kind, std::string_view source) {
  const char* const parts[] = {"#version 330 core\n", source.data()};
  // -1 means that the piece ends with a zero. The source needs its length, as a string_view need
  // not end so.
  const GLint lengths[] = {-1, static_cast<GLint>(source.size())};
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 2, parts, lengths);
  glCompileShader(shader);
  GLint compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (!compiled) {
    char log[2000] = {};
    glGetShaderInfoLog(shader, sizeof log - 1, nullptr, log);
    throw std::runtime_error(std::string("The graphics driver refuses a shader: ") + log);
  }
  return shader;
}

}  // namespace

GpuProgram::GpuProgram(std::string_view vertex, std::string_view fragment)
    : _program(glCreateProgram()) {
  for (const auto& [kind, source] :
       {std::pair{GL_VERTEX_SHADER, vertex}, std::pair{GL_FRAGMENT_SHADER, fragment}}) {
    const GLuint shader = Compile(kind, source);
    glAttachShader(_program, shader);
    // Only marks the shader: it lives on for as long as it is attached to the program.
    glDeleteShader(shader);
  }
  glLinkProgram(_program);
  GLint linked = 0;
  glGetProgramiv(_program, GL_LINK_STATUS, &linked);
  if (!linked) throw std::runtime_error("The graphics driver can't link a shader");
  for (const auto& [variable, name] : Names) {
    // A name that the program lacks gives -1, and OpenGL silently ignores values set there. So one
    // table serves programs with different variables.
    _places[static_cast<size_t>(variable)] = glGetUniformLocation(_program, name);
  }
  Use();
  // Samplers are set once, after Use, because glUniform1i writes to the program in use. They keep
  // their unit for the program's life.
  for (const auto& [name, unit] : {std::pair{"picture", PictureUnit}, std::pair{"shadows", SunUnit},
                                   std::pair{"covers", SkyUnit}, std::pair{"bones", BonesUnit}}) {
    glUniform1i(glGetUniformLocation(_program, name), unit);
  }
}

void GpuProgram::Use() const {
  glUseProgram(_program);
}
void GpuProgram::Set(Variable variable, float value) const {
  glUniform1f(At(variable), value);
}
void GpuProgram::Set(Variable variable, Vector2 value) const {
  glUniform2f(At(variable), value.x, value.y);
}
void GpuProgram::Set(Variable variable, Vector3 value) const {
  glUniform3f(At(variable), value.x, value.y, value.z);
}
void GpuProgram::Set(Variable variable, Vector4 value) const {
  glUniform4f(At(variable), value.x, value.y, value.z, value.w);
}
// GL_FALSE: the matrix already lies column after column, as OpenGL expects it.
void GpuProgram::Set(Variable variable, const Matrix4& value) const {
  glUniformMatrix4fv(At(variable), 1, GL_FALSE, value.m);
}

}  // namespace engine

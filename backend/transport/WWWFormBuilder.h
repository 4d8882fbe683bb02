/*
 * Gathers text and binary fields into one web form, behind an interface through which UrlVariables
 * fills it.
 */
#pragma once

#include "lumen/net/WebForm.h"

namespace Veltro {

// Puts the variables of a request into a form.
class IWWWFormBuilder {
 public:
  virtual ~IWWWFormBuilder() = default;

  virtual IWWWFormBuilder& AddField(std::string name, std::string value) = 0;
  virtual IWWWFormBuilder& AddBinaryData(std::string name, std::string bytes) = 0;
  virtual const Lumen::WebForm& Build() const = 0;
};

class WWWFormBuilder final : public IWWWFormBuilder {
 public:
  IWWWFormBuilder& AddField(std::string name, std::string value) override {
    form_.Add(std::move(name), std::move(value));
    return *this;
  }
  IWWWFormBuilder& AddBinaryData(std::string name, std::string bytes) override {
    form_.AddBytes(std::move(name), std::move(bytes));
    return *this;
  }
  // Gives the builder's own form and no copy: later additions show up in it, and it ends with the
  // builder. Take a copy to keep it longer.
  const Lumen::WebForm& Build() const override { return form_; }

 private:
  Lumen::WebForm form_;
};

}  // namespace Veltro

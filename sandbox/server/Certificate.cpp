/*
 * Makes a certificate for localhost and the authority that signs it, both with new keys, and hands
 * them out as PEM text. The authority comes first, because the other one takes its name and key
 * identifier and is signed with its key. A failing call of the library ends it all with an
 * exception, and the owning pointers free what was made until then.
 */
#include "sandbox/server/Certificate.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

#include <memory>

#include "base/Exception.h"

namespace Veltro {
namespace {

// Makes the library's own function for freeing a type part of the pointer's type, so the pointer
// needn't carry it.
template <auto Free>
struct Freed {
  template <class T>
  void operator()(T* object) const {
    Free(object);
  }
};
using Key = std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY_free>>;
using SignedName = std::unique_ptr<X509, Freed<X509_free>>;
using Buffer = std::unique_ptr<BIO, Freed<BIO_free>>;

// Every call of the library answers nothing or zero when it fails.
template <class Result>
Result Must(Result result) {
  if (!result) throw Exception("The certificate for localhost could not be made.");
  return result;
}

void AddExtension(X509* certificate, X509* issuer, int kind, const char* value) {
  X509V3_CTX context;
  // The extensions "hash" and "keyid" are worked out from these certificates, so they must have
  // their keys by now.
  X509V3_set_ctx(&context, issuer, certificate, nullptr, nullptr, 0);
  const std::unique_ptr<X509_EXTENSION, Freed<X509_EXTENSION_free>> extension(
      Must(X509V3_EXT_conf_nid(nullptr, &context, kind, value)));
  // The certificate takes a copy, so this one is still ours to free.
  Must(X509_add_ext(certificate, extension.get(), -1));
}

// Without an issuer the certificate is an authority and signs itself.
SignedName Sign(const char* name, EVP_PKEY* key, X509* issuer, EVP_PKEY* issuerKey) {
  constexpr long day = 24 * 60 * 60;
  SignedName made(Must(X509_new()));
  X509* certificate = made.get();
  Must(X509_set_version(certificate, X509_VERSION_3));

  std::uint64_t serial = 0;  // clients take two certificates of one issuer and number for a forgery
  // Only 1 is success here; a failure can also be -1, which Must alone would let pass.
  Must(RAND_bytes(reinterpret_cast<unsigned char*>(&serial), sizeof serial) == 1);
  // The shift keeps the number within 63 bits and the last bit keeps it from being zero.
  Must(ASN1_INTEGER_set_uint64(X509_get_serialNumber(certificate), serial >> 1 | 1));
  // Begins a day ago, so that a client whose clock is somewhat behind accepts it.
  Must(X509_gmtime_adj(X509_getm_notBefore(certificate), -day));
  Must(X509_gmtime_adj(X509_getm_notAfter(certificate), 5 * 365 * day));

  Must(X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_UTF8,
                                  reinterpret_cast<const unsigned char*>(name), -1, -1, 0));
  // Must follow the subject's name, which an authority gets as its issuer's name as well.
  if (!issuer) issuer = certificate;
  Must(X509_set_issuer_name(certificate, X509_get_subject_name(issuer)));
  Must(X509_set_pubkey(certificate, key));

  const bool isAuthority = issuer == certificate;
  AddExtension(certificate, issuer, NID_subject_key_identifier, "hash");
  // The path length of 0 lets the authority sign end certificates but no further authorities.
  AddExtension(certificate, issuer, NID_basic_constraints,
               isAuthority ? "critical,CA:TRUE,pathlen:0" : "critical,CA:FALSE");
  AddExtension(certificate, issuer, NID_key_usage,
               isAuthority ? "critical,keyCertSign" : "critical,digitalSignature");
  if (!isAuthority) {
    AddExtension(certificate, issuer, NID_authority_key_identifier, "keyid");
    AddExtension(certificate, issuer, NID_ext_key_usage, "serverAuth");
    AddExtension(certificate, issuer, NID_subject_alt_name, "DNS:localhost");
  }
  // Comes last, since the signature covers everything set above.
  Must(X509_sign(certificate, issuerKey, EVP_sha256()));
  return made;
}

template <class Write>
std::string Pem(Write write) {
  const Buffer buffer(Must(BIO_new(BIO_s_mem())));
  Must(write(buffer.get()));
  char* data = nullptr;
  const long size = BIO_get_mem_data(buffer.get(), &data);
  // The data still belongs to the buffer, so it is copied before the buffer is freed.
  return std::string(data, static_cast<std::size_t>(size));
}

Certificate Make() {
  // This key isn't part of the result and is gone on return, so the authority signs nothing after
  // this.
  const Key authorityKey(Must(EVP_EC_gen("P-256")));
  const Key key(Must(EVP_EC_gen("P-256")));
  const SignedName authority = Sign("Sandbox authority", authorityKey.get(), nullptr, authorityKey.get());
  const SignedName own = Sign("localhost", key.get(), authority.get(), authorityKey.get());
  return {Pem([&](BIO* out) { return PEM_write_bio_X509(out, authority.get()); }),
          Pem([&](BIO* out) { return PEM_write_bio_X509(out, own.get()); }), Pem([&](BIO* out) {
            return PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
          })};
}

}  // namespace

const Certificate& Certificate::Localhost() {
  // Made on the first call and kept for the life of the process, also when several threads ask at
  // once. If making it throws, the next call tries again.
  static const Certificate made = Make();
  return made;
}

}  // namespace Veltro

package main

import (
	"bytes"
	"crypto/ed25519"
	"crypto/sha512"
	"encoding/base64"
	"encoding/hex"
	"encoding/json"
	"errors"
	"io"
	"os"
)

// The public half of the key that signs releases. The build sets it.
var publicKey string

// Returns the version that a package's signature confirms. The signature is the file ".sig" beside
// it.
func verify(pack string) (version string, err error) {
	key, err := base64.RawURLEncoding.DecodeString(publicKey)
	if err != nil || len(key) != ed25519.PublicKeySize {
		return "", errors.New("this build knows no key for updates")
	}
	text, err := os.ReadFile(pack + ".sig")
	if err != nil {
		return "", err
	}
	line, statement, _ := bytes.Cut(text, []byte("\n"))
	signature, err := base64.StdEncoding.DecodeString(string(line))
	if err != nil || !ed25519.Verify(key, statement, signature) {
		return "", errors.New("the package's signature is not ours")
	}
	var signed struct{ Version, Sha512 string }
	if err = json.Unmarshal(statement, &signed); err != nil {
		return "", err
	}
	file, err := os.Open(pack)
	if err != nil {
		return "", err
	}
	defer file.Close()
	hash := sha512.New()
	if _, err = io.Copy(hash, file); err != nil {
		return "", err
	}
	if hex.EncodeToString(hash.Sum(nil)) != signed.Sha512 {
		return "", errors.New("the package was changed")
	}
	return signed.Version, nil
}

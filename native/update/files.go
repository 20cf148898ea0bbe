package main

import (
	"errors"
	"hash/crc32"
	"io"
	"os"
	"time"
)

var renameFor = 20 * time.Second

// Renames a file or folder. Retries for a moment, because virus scanners and the indexer hold new
// ones.
func rename(from, to string) error {
	deadline := time.Now().Add(renameFor)
	for {
		err := os.Rename(from, to)
		if err == nil || errors.Is(err, os.ErrNotExist) || time.Now().After(deadline) {
			return err
		}
		time.Sleep(100 * time.Millisecond)
	}
}

func exists(path string) bool {
	_, err := os.Stat(path)
	return err == nil
}

func sumOf(path string) (uint32, error) {
	file, err := os.Open(path)
	if err != nil {
		return 0, err
	}
	defer file.Close()
	sum := crc32.NewIEEE()
	_, err = io.Copy(sum, file)
	return sum.Sum32(), err
}

func copyFile(from, to string) error {
	source, err := os.Open(from)
	if err != nil {
		return err
	}
	defer source.Close()
	return writeFile(to, source, os.O_TRUNC)
}

// Writes a file to disk. `mode` decides what happens to an existing one.
func writeFile(to string, content io.Reader, mode int) error {
	out, err := os.OpenFile(to, os.O_CREATE|os.O_WRONLY|mode, 0o755)
	if err != nil {
		return err
	}
	_, err = io.Copy(out, content)
	if err == nil {
		err = out.Sync()
	}
	if closed := out.Close(); err == nil {
		err = closed
	}
	return err
}

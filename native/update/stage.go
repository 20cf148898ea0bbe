package main

import (
	"archive/zip"
	"errors"
	"fmt"
	"os"
	"path"
	"path/filepath"
	"strings"
	"time"
)

const programFolder = "lib/app/"

// Unpacks a version while Kez runs, so that the swap takes only a moment.
func (in install) stageAhead(pack string) error {
	began := time.Now()
	if err := os.MkdirAll(in.staged, 0o755); err != nil {
		return err
	}
	os.Remove(in.file("last-result.txt"))
	version, isNew, err := in.stageSigned(pack, nil)
	result := fmt.Sprintf("ok %s in %d ms", version, time.Since(began).Milliseconds())
	if err != nil {
		result = fmt.Sprintf("failed %v", err)
	} else if !isNew {
		result = "skipped " + version + " is staged already"
	}
	if failed := in.write("last-result.txt", result); failed != nil {
		logf("no result: %v", failed)
	}
	return err
}

func (in install) stageSigned(pack string, progress progress) (version string, isNew bool, err error) {
	signed, err := verify(pack)
	if err != nil {
		return "", false, err
	}
	return in.stage(pack, signed, progress)
}

type progress func(done, total uint64)

// Unpacks the program of a package, which must have the signed version if there is one. A version
// without its mark is incomplete.
func (in install) stage(pack, signed string, progress progress) (version string, isNew bool, err error) {
	release := lock(in.file("staging"))
	if release == nil {
		return "", false, errors.New("another tool is unpacking")
	}
	defer release()
	archive, err := zip.OpenReader(pack)
	if err != nil {
		return "", false, err
	}
	defer archive.Close()
	if version, err = versionOf(&archive.Reader); err != nil {
		return "", false, err
	}
	if signed != "" && version != signed {
		return version, false, fmt.Errorf("it is %s, and its signature is for %s", version, signed)
	}
	if installed := in.installed(); isOlder(version, installed) {
		return version, false, fmt.Errorf("%s is older than %s, which is installed", version, installed)
	}
	folder, draft := in.version(version), in.version(version)+".part"
	if exists(in.isStaged(version)) && isUnpacked(&archive.Reader, folder) {
		return version, false, nil
	}
	for _, old := range []string{in.isStaged(version), folder, draft} {
		if err = os.RemoveAll(old); err != nil {
			return version, false, err
		}
	}
	if err = unpackProgram(&archive.Reader, draft, progress); err != nil {
		os.RemoveAll(draft) // free the disk space, in case it is full
		return version, false, err
	}
	if err = rename(draft, folder); err != nil {
		return version, false, err
	}
	return version, true, os.WriteFile(in.isStaged(version), nil, 0o644)
}

// Returns whether a folder contains the package's program, byte for byte. It may have been there
// for weeks.
func isUnpacked(archive *zip.Reader, folder string) bool {
	for _, file := range archive.File {
		name := strings.TrimPrefix(file.Name, programFolder)
		if name == file.Name || strings.HasSuffix(name, "/") {
			continue
		}
		if sum, err := sumOf(filepath.Join(folder, filepath.FromSlash(name))); err != nil || sum != file.CRC32 {
			logf("%s is not as it was unpacked", name)
			return false
		}
	}
	return exists(filepath.Join(folder, program))
}

func unpackProgram(archive *zip.Reader, to string, progress progress) error {
	var done, total uint64
	for _, file := range archive.File {
		total += file.UncompressedSize64
	}
	for _, file := range archive.File {
		name := strings.TrimPrefix(file.Name, programFolder)
		if name == file.Name || strings.HasSuffix(name, "/") {
			continue
		}
		if path.Clean("/"+name) != "/"+name || strings.ContainsAny(name, `\:`) {
			return fmt.Errorf("bad name %q", file.Name)
		}
		if err := unpack(file, filepath.Join(to, filepath.FromSlash(name))); err != nil {
			return err
		}
		done += file.UncompressedSize64
		if progress != nil {
			progress(done, total)
		}
	}
	if !exists(filepath.Join(to, program)) {
		return errors.New("the package has no " + program)
	}
	return nil
}

func unpack(file *zip.File, to string) error {
	from, err := file.Open()
	if err != nil {
		return err
	}
	defer from.Close()
	if err = os.MkdirAll(filepath.Dir(to), 0o755); err != nil {
		return err
	}
	return writeFile(to, from, os.O_EXCL) // reading also checks the file's checksum
}

func versionOf(archive *zip.Reader) (string, error) {
	for _, file := range archive.File {
		if strings.HasSuffix(file.Name, ".nuspec") && !strings.Contains(file.Name, "/") {
			manifest, err := file.Open()
			if err != nil {
				return "", err
			}
			defer manifest.Close()
			return readVersion(manifest)
		}
	}
	return "", errors.New("the package has no manifest")
}
